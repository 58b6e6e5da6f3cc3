#pragma once
// The eight layers of the game's scene, the overlays above all of them, and the handling of a lost connection.
#include <string_view>

#include "core/global_manager.h"
#include "engine/scene/widget.h"
#include "ui/kit/shared/base_progress_bar.h"
#include "ui/kit/windows/lower_row.h"

class Alert;
class LoadingView;
class LoginView;

class ContainerManager : public Owner {  // layers()
 public:
  explicit ContainerManager(Scene& scene);
  ~ContainerManager();

  // From the bottom up.
  Ref<Layer> mapContainer;       // the ground; takes the touches that nothing else wants
  Ref<Node> seContainer;         // effects on the ground
  Ref<Node> mapMiddleContainer;  // backdrops between ground and figures
  Ref<Node> sceneObjContainer;   // figures
  Ref<Node> effectContainer;     // effects above them
  Ref<Node> fixUIContainer;      // the in-game display
  Ref<Node> panelContainer;      // the tabbed window
  Ref<Node> tipContainer;        // modal stack, tips, loading screen
  LowerRow lowerRow;             // what floats there

  // Take layers out of the scene with all that they hold, and put them back.
  void updateModuleOpenVisible(bool visible);  // panels and tips
  void updateNpcTalkVisible(bool visible);     // in-game display and panels
  void updateArenaVisible(bool visible);       // the same, and the map takes no touches

  bool hasPage() const;    // a page or a pop-up is open
  bool hasWindow() const;  // or one beside them: the shop, the chat, a comparison
  bool hasOffer() const;   // an item or a title is offered at the lower edge

  // What opens by itself falls neither between the hero and his foe nor over what a lesson points at.
  bool mayInterrupt() const;

  void closeAll();               // the player leaves: windows, pop-ups and lessons end before what they show
  void changeScene();            // he goes to another map
  void showNpcPanel(int npcId);  // the player has reached an NPC and talks to it

  // The bar of what the own player is busy with, below all windows. Hiding one kind leaves another alone.
  void showProgressBar(int64_t milliseconds, BaseProgressBar::Type type, std::string_view text);
  void hideProgressBar(BaseProgressBar::Type type);

  void showLoginPanel(std::string_view doing = {});  // the busy overlay: an answer of the server is due
  void hideLoginPanel();
  void showSourceLoadPanel();  // the loading screen, from the start again
  void hideSourceLoadPanel();
  void addSourceProgress(float percent);

  // While the watch is on, a lost connection leads to one prompt; its OK empties the game and connects again. The login
  // offers a way out besides: another server may answer.
  void setCheckDisconnect(bool on, std::function<void()> onCancel = {}) {
    checkDisconnect_ = on;
    wayOut_ = std::move(onCancel);
  }
  void showDisconnectPanel(std::string_view text, std::function<void()> onCancel = {});
  void hideDisconnectPanel();  // the login screen takes over

 private:
  void checkSocket();  // every frame
  void layer(Node& node, bool visible);

  Scene* scene_;
  Ref<LoginView> loginPanel_;
  Ref<LoadingView> sourceLoadPanel_;
  WeakRef<Alert> disconnectPanel_;
  WeakRef<BaseProgressBar> progressBar_;
  bool checkDisconnect_ = false;
  std::function<void()> wayOut_;
};

inline ContainerManager& layers() { return *globalManager.containerManager; }
