#pragma once

// Requests to the distribution channel's SDK: sdkBridge().call(SdkCall::sendData, {"createRole", nick}).
namespace SdkCall {
enum : int {
  chgHostToIP = 1,
  showSDKLoginPage,
  enterSNSCenter,
  showTip,
  showPayPage,
  initSdk,
  sendData,
  pressBack = 9,
  exit,
  loginOut,
  hasUserCenter,
  getBigVersion,
  getChildChannel,
  hasLoginOut,
  confirmUserName,
  getNetworkState,
  getAnnouncementInfo = 19,
  inviteFacebook = 21,
  inviteLine = 23,
};
}

// Reports that the SDK sends at any time: events of the device, and the results of its login and payment pages.
namespace SdkReport {
enum : int {
  resume_call = 101,
  destroy_call,
  pause_call,
  startLeaving_call,
  dialogOk_call,
  dialogCancel_call,
  initComplete_call,
  sdkLoginSuccess,
  sdkLoginError,
  sdkLoginCancel,
  sdkPaySuccess,
  sdkPayCancel,
  logout,
  cpLogin_call = 118,
  saveKeyValue_call,
};
}
