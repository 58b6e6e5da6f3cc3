#include "features/settings/sign_out.h"

#include "core/events/global.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "core/sdk_call.h"
#include "engine/services.h"
#include "engine/socket.h"
#include "ui/kit/container_manager.h"

constexpr int LOGIN_SCREEN = 1;

bool canSignOut() {
  if (globalData.sources == "pq") return false;
  return !globalData.inSDK() || sdkBridge().call(SdkCall::hasLoginOut, {}) == "true";
}

// The SDK of a channel signs out by itself and reports when it has; then the login takes the same steps as here.
void signOut() {
  bus().dispatch(GlobalEventType::global_closeChatPanel);
  if (globalData.inSDK()) {
    sdkBridge().call(SdkCall::loginOut, {});
    return;
  }
  bus().dispatch(GlobalEventType::global_clearAllData);
  globalManager.containerManager->setCheckDisconnect(false);
  serverSocket().close();
  modules().open(ModuleType::startLib, LOGIN_SCREEN);
}
