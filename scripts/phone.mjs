/**
 * npm run phone                       builds the app, makes the missing phone projects and puts the app into them
 * npm run phone -- other.json         uses another settings file than settings.json
 *
 * Without a settings file the phone loads the app from the local platform (npm start) on this computer.
 */
import { cpSync, existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { buildApp } from './app-build.mjs';
import { prepare } from './install.mjs';
import { filesIn, root, run, stop, tool } from './run.mjs';

const LOCAL_URL = 'http://localhost:4300';
const ANDROID = 'android/app/src/main';
const IOS = 'ios/App/App';

const LOCATION = 'To confirm who you are, and to protect your account.';
/** The app's settings in Info.plist. They begin with the reasons that the user reads when the app asks for a permission. */
const INFO_PLIST = {
  NSCameraUsageDescription: 'To take pictures of goods, documents and your business, and to confirm who you are.',
  NSPhotoLibraryUsageDescription: 'To choose pictures of goods, documents and your business.',
  NSPhotoLibraryAddUsageDescription: 'To keep pictures that you save from the app.',
  NSMicrophoneUsageDescription: 'To record voice messages, and to confirm who you are.',
  NSLocationWhenInUseUsageDescription: LOCATION,
  // The app never asks for this, but the store requires the text because the location plugin could.
  NSLocationAlwaysAndWhenInUseUsageDescription: LOCATION,
  // Shows saved documents among the user's files.
  UIFileSharingEnabled: true,
  LSSupportsOpeningDocumentsInPlace: true,
  UIUserInterfaceStyle: 'Light',
  // The app only uses the encryption of every browser, so the store needn't ask about it at each upload.
  ITSAppUsesNonExemptEncryption: false,
};

/** The personal data that the services collect, by purpose. The store asks for the same in a form of its own. */
const COLLECTED = {
  AppFunctionality: [
    'Name',
    'EmailAddress',
    'PhoneNumber',
    'PhysicalAddress',
    'UserID',
    'DeviceID',
    'PreciseLocation',
    'PaymentInfo',
    'CreditInfo',
    'OtherFinancialInfo',
    'EmailsOrTextMessages',
    'PhotosorVideos',
    'AudioData',
    'OtherUserContent',
  ],
  Analytics: ['ProductInteraction'],
};
const PRIVACY = {
  NSPrivacyTracking: false,
  NSPrivacyTrackingDomains: [],
  NSPrivacyCollectedDataTypes: Object.entries(COLLECTED).flatMap(([purpose, types]) =>
    types.map(type => ({
      NSPrivacyCollectedDataType: `NSPrivacyCollectedDataType${type}`,
      NSPrivacyCollectedDataTypeLinked: true,
      NSPrivacyCollectedDataTypeTracking: false,
      NSPrivacyCollectedDataTypePurposes: [`NSPrivacyCollectedDataTypePurpose${purpose}`],
    })),
  ),
  // The filesystem plugin reads when files were changed.
  NSPrivacyAccessedAPITypes: [
    { NSPrivacyAccessedAPIType: 'NSPrivacyAccessedAPICategoryFileTimestamp', NSPrivacyAccessedAPITypeReasons: ['C617.1'] },
  ],
};

const PERMISSIONS = [
  { name: 'CAMERA' },
  { name: 'RECORD_AUDIO' },
  { name: 'MODIFY_AUDIO_SETTINGS' },
  { name: 'ACCESS_COARSE_LOCATION' },
  { name: 'ACCESS_FINE_LOCATION' },
  { name: 'READ_EXTERNAL_STORAGE', maxSdkVersion: 32 },
  { name: 'WRITE_EXTERNAL_STORAGE', maxSdkVersion: 29 },
];

/** The oldest phones that the app runs on have Android 8 with Chrome 112, or iOS 16.4. */
const OLDEST_ANDROID = 26;
const OLDEST_IOS = '16.4';

/** A store only accepts an update with a higher build number: 1.2.3 becomes 10203. */
const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
const buildNumber = version.split('.').reduce((number, part) => number * 100 + Number(part), 0);

const APPLICATION_ATTRIBUTES = {
  // The app's storage contains the session, which must not get into a backup or onto another phone.
  allowBackup: 'false',
  fullBackupContent: 'false',
  dataExtractionRules: '@xml/nothing_leaves',
  // Lets Android 10 save documents where other apps find them.
  requestLegacyExternalStorage: 'true',
};

const settingsFile = process.argv[2] ?? 'settings.json';
const isForUsers = existsSync(resolve(root, settingsFile));
if (process.argv[2] && !isForUsers) stop(`There is no ${settingsFile}.`);

await prepare();
const built = isForUsers ? await run(process.execPath, ['scripts/build.mjs', settingsFile], { show: true }) : await buildApp();
if (built.code) stop(built.output);

for (const phone of ['android', 'ios']) {
  if (!existsSync(join(root, phone))) await capacitor('add', phone);
  if (phone === 'android') prepareAndroid();
  else prepareIos();
  await capacitor('sync', phone);
  // The compressed copies are only for servers, and would nearly double the size of the app.
  for (const file of filesIn(phone)) if (file.endsWith('.br')) rmSync(file);
}
console.log(`
The projects are ready: "npx cap open android" or "npx cap open ios" shows them in Android Studio or Xcode.${
  isForUsers ? '' : `\nThey load the app from ${LOCAL_URL}: run "npm start" and, for Android, "adb reverse tcp:4300 tcp:4300".`
}`);

async function capacitor(command, phone) {
  const { code, output } = await tool('cap', [command, phone], { env: { APP_LOCAL_URL: isForUsers ? undefined : LOCAL_URL } });
  if (code) stop(output);
  console.log(`✓ ${command} ${phone}`);
  // Only Xcode can fetch some parts of the iPhone app. On other systems than a Mac, the command warns that they are missing.
  for (const line of output.split('\n')) if (line.includes('[warn]')) console.log(`  ${line}`);
}

function prepareAndroid() {
  cpSync(join(root, 'phone/android'), join(root, ANDROID), { recursive: true });
  editFile('android/variables.gradle', text => text.replace(/(?<=minSdkVersion = )\d+/, OLDEST_ANDROID));
  editFile('android/app/build.gradle', text =>
    text.replace(/(?<=versionCode )\d+/, buildNumber).replace(/(?<=versionName ").*(?=")/, version),
  );
  editFile(`${ANDROID}/AndroidManifest.xml`, text => {
    const permissions = PERMISSIONS.map(({ name, maxSdkVersion }) => {
      const limit = maxSdkVersion ? ` android:maxSdkVersion="${maxSdkVersion}"` : '';
      return `<uses-permission android:name="android.permission.${name}"${limit} />`;
    });
    const links = linkHost() && [
      '<intent-filter android:autoVerify="true">',
      '    <action android:name="android.intent.action.VIEW" />',
      '    <category android:name="android.intent.category.DEFAULT" />',
      '    <category android:name="android.intent.category.BROWSABLE" />',
      `    <data android:scheme="https" android:host="${linkHost()}" android:pathPrefix="/link/" />`,
      '</intent-filter>',
    ];
    // The app also works on a phone without a camera.
    const camera = '<uses-feature android:name="android.hardware.camera" android:required="false" />';
    return insertBlock(insertBlock(withAttributes(text), 'links', '        </activity>', links || []), 'needs', '</manifest>', [
      ...permissions,
      camera,
    ]);
  });
}

/** Sets the attributes of the manifest's `application` tag, and replaces those that are there. */
function withAttributes(manifest) {
  return manifest.replace(/<application[^>]*>/, tag => {
    const others = Object.keys(APPLICATION_ATTRIBUTES).reduce(
      (rest, key) => rest.replace(new RegExp(`\\s*android:${key}="[^"]*"`), ''),
      tag,
    );
    const ours = Object.entries(APPLICATION_ATTRIBUTES).map(([key, value]) => `\n        android:${key}="${value}"`);
    return others.replace('<application', `<application${ours.join('')}`);
  });
}

function prepareIos() {
  cpSync(join(root, 'phone/ios'), join(root, IOS), { recursive: true });
  // Removes the template's unused splash screens, which cause warnings in Xcode.
  for (const nth of [1, 2]) rmSync(join(root, IOS, `Assets.xcassets/Splash.imageset/splash-2732x2732-${nth}.png`), { force: true });
  editFile(`${IOS}/Info.plist`, text => {
    // SceneDelegate.swift creates the window. The storyboard would create a second one with another instance of the app.
    const single = text.replace(/\s*<key>UI(Main|Scene)StoryboardFile<\/key>\s*<string>Main<\/string>/g, '');
    return insertBlock(single, 'needs', '</dict>\n</plist>', plistEntries(INFO_PLIST));
  });
  writePlist('PrivacyInfo.xcprivacy', PRIVACY);
  writePlist('App.entitlements', linkHost() ? { 'com.apple.developer.associated-domains': [`applinks:${linkHost()}`] } : {});
  editFile('ios/App/App.xcodeproj/project.pbxproj', project => {
    const text = project
      .replace(/(?<=IPHONEOS_DEPLOYMENT_TARGET = )[\d.]+/g, OLDEST_IOS)
      .replace(/(?<=MARKETING_VERSION = )[\d.]+/g, version)
      .replace(/(?<=CURRENT_PROJECT_VERSION = )\d+/g, buildNumber);
    if (text.includes('CODE_SIGN_ENTITLEMENTS')) return text;
    // The store requires a privacy manifest. It is added to the project like config.xml, with its own ids.
    const privacy = line => line.replaceAll('config.xml', 'PrivacyInfo.xcprivacy').replaceAll('2FAD97', '2FAD98');
    return text
      .replace(/(\t+)CODE_SIGN_STYLE = Automatic;/g, '$1CODE_SIGN_ENTITLEMENTS = App/App.entitlements;\n$&')
      .replace(/.* config\.xml .*\n/g, line => line + privacy(line));
  });
}

/** Writes a property list, Apple's format for settings. */
function writePlist(name, settings) {
  const head = `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">`;
  writeFileSync(join(root, IOS, name), `${head}\n<plist version="1.0">\n${plistValue(settings)}\n</plist>\n`);
}
function plistEntries(settings) {
  return Object.entries(settings).flatMap(([key, value]) => [`<key>${key}</key>`, plistValue(value)]);
}
function plistValue(value) {
  if (typeof value === 'boolean') return `<${value}/>`;
  if (Array.isArray(value)) return ['<array>', ...value.map(plistValue), '</array>'].join('\n');
  return typeof value === 'object' ? ['<dict>', ...plistEntries(value), '</dict>'].join('\n') : `<string>${value}</string>`;
}

/** The host of the links that open the app. Without a settings file there is none. */
function linkHost() {
  return isForUsers ? new URL(JSON.parse(readFileSync(resolve(root, settingsFile), 'utf8')).public_site_base_url).host : '';
}

function editFile(name, edit) {
  const path = join(root, name);
  writeFileSync(path, edit(readFileSync(path, 'utf8')));
}

/** Inserts lines before the last `anchor`, and replaces those that an earlier run inserted under the same name. */
function insertBlock(text, name, anchor, lines) {
  const start = `<!-- app ${name} -->`;
  const end = `<!-- end of app ${name} -->`;
  const from = text.indexOf(start);
  const clean = from < 0 ? text : text.slice(0, from) + text.slice(text.indexOf(end) + end.length + 1);
  const at = clean.lastIndexOf(anchor);
  if (at < 0) stop(`The phone project has changed: no "${anchor}" to put the app's ${name} at.`);
  return clean.slice(0, at) + [start, ...lines, end, ''].join('\n') + clean.slice(at);
}
