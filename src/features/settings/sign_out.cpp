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

// Opening the login screen ends the session. If the distribution channel has an SDK, the SDK signs out first, and reports when it is done.
void signOut() {
  bus().dispatch(GlobalEventType::global_closeChatPanel);
  if (globalData.inSDK()) {
    sdkBridge().call(SdkCall::loginOut, {});
    return;
  }
  modules().open(ModuleType::startLib);
}
