#include "features/settings/sign_out.h"

#include "core/events/global.h"
#include "core/events/modules.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/sdk_call.h"
#include "engine/services/services.h"

bool canSignOut() {
  if (globalData.sources == "pq") return false;
  return !globalData.inSDK() || sdkBridge().call(SdkCall::hasLoginOut, {}) == "true";
}

// The login screen ends the game. The SDK of a channel signs out by itself first, and reports when it has.
void signOut() {
  bus().dispatch(GlobalEventType::global_closeChatPanel);
  if (globalData.inSDK()) {
    sdkBridge().call(SdkCall::loginOut, {});
    return;
  }
  modules().open(ModuleType::startLib);
}
