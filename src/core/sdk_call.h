#pragma once

// What the client asks of the channel's SDK: sdkBridge().call(SdkCall::sendData, {"createRole", nick}).
namespace SdkCall {
enum : int {
  chgHostToIP = 1, showSDKLoginPage, enterSNSCenter, showTip, showPayPage, initSdk, sendData,
  pressBack = 9, exit, loginOut, hasUserCenter, getBigVersion, getChildChannel, hasLoginOut, confirmUserName, getNetworkState,
  getAnnouncementInfo = 19, inviteFacebook = 21, inviteLine = 23,
};
}
