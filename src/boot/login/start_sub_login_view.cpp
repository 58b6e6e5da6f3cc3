/*
 * Lets the player pick one of two login pages of the SDK. The view asks the SDK to open the page
 * but does not handle the result; StartLoginView disposes of it after a successful login.
 */
#include "boot/login/start_sub_login_view.h"

#include "core/global_data.h"
#include "core/paths.h"
#include "core/sdk_call.h"
#include "engine/services/services.h"

StartSubLoginView::StartSubLoginView() : View("loginSubView") {
  // StartLoginView finds the view by this name.
  name("subLoginView");
  makeFullScreen();
  scaleBackground("backgroundBg");
  struct Picture {
    const char *child, *file;
  };
  for (auto [child, file] : {Picture{"backgroundBg", "pqLoginView.png"},
                             {"logoImg", "logo.png"},
                             {"qqLoginBtn", "qqBtnImg.png"},
                             {"weChatLoginBtn", "wechatImg.png"}})
    showPicture(child, paths::getPlatFromPath(globalData.sources, file));
  onTap("qqLoginBtn", [] { sdkBridge().call(SdkCall::showSDKLoginPage, {"1"}); });
  onTap("weChatLoginBtn", [] { sdkBridge().call(SdkCall::showSDKLoginPage, {"2"}); });
}
