#pragma once
// Holds the eight layers of the game's scene and the overlays above them, and handles a lost connection. layers() returns the only
// instance.
#include <string_view>

#include "core/global_manager.h"
#include "engine/scene/widget.h"
#include "ui/kit/controls/base_progress_bar.h"
#include "ui/kit/windows/lower_row.h"

class Alert;
class LoadingView;
class LoginView;

class ContainerManager : public Owner {
 public:
  explicit ContainerManager(Scene& scene);
  ~ContainerManager();

  // The layers, from bottom to top.
  Ref<Layer> mapContainer;       // the ground; receives the touches that nothing else takes
  Ref<Node> seContainer;         // effects on the ground
  Ref<Node> mapMiddleContainer;  // backdrops between ground and figures
  Ref<Node> sceneObjContainer;   // figures
  Ref<Node> effectContainer;     // effects above the figures
  Ref<Node> fixUIContainer;      // the HUD
  Ref<Node> panelContainer;      // the tabbed window
  Ref<Node> tipContainer;        // modal stack, tooltips, floating messages, loading screen
  Ref<Node> offerContainer;      // offers of items and titles: behind the windows, but above the veil of a dialogue with an NPC
  LowerRow lowerRow;             // positions of the messages that float in tipContainer

  // Remove layers from the scene with everything on them, or put them back.
  void updateModuleOpenVisible(bool visible);  // panelContainer and tipContainer
  void updateNpcTalkVisible(bool visible);     // fixUIContainer and panelContainer
  void updateArenaVisible(bool visible);       // fixUIContainer and panelContainer; also disables touches on the map

  bool hasPage() const;    // a page of the tabbed window, or a pop-up, is open
  bool hasWindow() const;  // a page, a pop-up, or another window such as the shop or the chat, is open
  bool hasOffer() const;   // an item or a title is offered at the lower edge

  // False during a fight that the player controls, and while the tutorial points at something. hud/quiet_moment.h says whether a window may
  // open by itself.
  bool mayInterrupt() const;

  void closeAllWindows();        // called when the player leaves: closes windows, pop-ups and tutorial steps before their data is cleared
  void changeScene();            // called when the player goes to another map: closes windows and pop-ups
  void showNpcPanel(int npcId);  // called when the player has reached an NPC: opens its dialogue

  // The cast bar, below all windows. Hiding one type does not affect a bar of another type.
  void showProgressBar(int64_t milliseconds, ProgressType::Type type, std::string_view text);
  void hideProgressBar(ProgressType::Type type);
  bool hasProgressBar(ProgressType::Type type) const { return progressBar_ && progressBar_->type == type; }

  void showLoginPanel(std::string_view text = {});  // while the game waits for the server
  void hideLoginPanel();
  void showSourceLoadPanel();  // at 0 percent
  void hideSourceLoadPanel();
  void addSourceProgress(float percent);

  // While this is on, a lost connection opens a prompt. Its OK button clears all data and connects again. The login also passes `onCancel`,
  // so that the player can try another server.
  void setCheckDisconnect(bool on, std::function<void()> onCancel = {}) {
    checkDisconnect_ = on;
    onDisconnectCancel_ = std::move(onCancel);
  }
  void showDisconnectPanel(std::string_view text, std::function<void()> onCancel = {});
  void hideDisconnectPanel();  // called by the login screen, which replaces the prompt

 private:
  void checkSocket();  // every frame
  void setLayerVisible(Node& node, bool visible);
  void placeOffers(bool isNpcTalking);

  Scene* scene_;
  Ref<LoginView> loginPanel_;
  Ref<LoadingView> sourceLoadPanel_;
  WeakRef<Alert> disconnectPanel_;
  WeakRef<BaseProgressBar> progressBar_;
  bool checkDisconnect_ = false;
  std::function<void()> onDisconnectCancel_;
};

inline ContainerManager& layers() { return *globalManager.containerManager; }
