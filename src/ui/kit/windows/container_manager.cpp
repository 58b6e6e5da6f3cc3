/*
 * Stacks the layers of the scene and decides what is shown on them. Layers are hidden by detaching
 * them, while the Ref members keep them and their contents for later. Closing windows works
 * through uiPanelContainer and through events, to which other windows can listen. A tick compares
 * the socket with checkDisconnect_ every frame; a loss opens one prompt, which is held above all
 * pop-ups until it is answered or hidden. The login and loading views are created once and then
 * reused, whereas each cast bar is new.
 */
#include "ui/kit/windows/container_manager.h"

#include <algorithm>

#include "core/events/global.h"
#include "core/events/scene.h"
#include "core/events/tutorial.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/role_state_info.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/world/npc_template.h"
#include "engine/app/app.h"
#include "engine/services/socket.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/leave_role.h"
#include "ui/kit/windows/loading_view.h"
#include "ui/kit/windows/login_view.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/npc/npc_panel_view.h"

namespace {
constexpr int ABOVE_ALL_Z = 1000, ABOVE_HUD_Z = 3;

// The game continues below the prompt for a lost connection. It may open pop-ups there that wait for the server, so the prompt must stay
// above them.
void keepOnTop(Ref<PopUp> prompt) {
  // Runs every frame while the prompt exists, so it changes the stack only if something else has
  // come to the top.
  auto& stack = *globalManager.uiClickContainer;
  if (stack.top() != prompt.get()) {
    // The prompt is taken out and added again to become the top entry. The Ref parameter holds it
    // in between.
    stack.close(*prompt);
    stack.addItem(*prompt);
  }
  if (stack.z() != ABOVE_ALL_Z) stack.z(ABOVE_ALL_Z);
}
}  // namespace

ContainerManager::ContainerManager(Scene& scene)
    : mapContainer(make<Layer>()),
      seContainer(make<Node>()),
      mapMiddleContainer(make<Node>()),
      sceneObjContainer(make<Node>()),
      effectContainer(make<Node>()),
      fixUIContainer(make<Node>()),
      panelContainer(make<Node>()),
      tipContainer(make<Node>()),
      offerContainer(make<Node>()),
      scene_(&scene) {
  // The order of this list is the drawing order, from 0 for mapContainer to 7 for tipContainer.
  // offerContainer is left out because placeOffers() makes it a child of another layer. The cast
  // gives all elements of the list the same type.
  int z = 0;
  for (Node* node : {static_cast<Node*>(mapContainer.get()), seContainer.get(), mapMiddleContainer.get(), sceneObjContainer.get(),
                     effectContainer.get(), fixUIContainer.get(), panelContainer.get(), tipContainer.get()}) {
    scene.add(*node, z);
    ++z;
  }
  mapContainer->touchable(true);
  // Gives the offers their first place; later the event moves them whenever a dialogue opens or
  // ends.
  placeOffers(false);
  bus().addEventListener(GlobalEventType::tutorial_npcPanelShown, &ContainerManager::placeOffers, this);
  ticks().addTick(&ContainerManager::checkSocket, this);
}

// Defined here because the header only declares LoginView and LoadingView, and their full types
// are known in this file.
ContainerManager::~ContainerManager() = default;

void ContainerManager::setLayerVisible(Node& node, bool visible) {
  // A detached layer keeps its z, which puts it back at its old height. The test for a parent
  // makes repeated calls harmless.
  if (!visible) node.detach();
  else if (!node.parent()) scene_->add(node, node.z());
}

void ContainerManager::updateModuleOpenVisible(bool visible) {
  setLayerVisible(*panelContainer, visible);
  setLayerVisible(*tipContainer, visible);
}

void ContainerManager::updateNpcTalkVisible(bool visible) {
  // Sent before the layers are detached, so listeners still find them on the scene.
  if (!visible) bus().dispatch(GlobalEventType::tutorial_displayLeaves);
  setLayerVisible(*fixUIContainer, visible);
  setLayerVisible(*panelContainer, visible);
}

void ContainerManager::updateArenaVisible(bool visible) {
  mapContainer->touchable(visible);
  updateNpcTalkVisible(visible);
}

bool ContainerManager::hasPage() const {
  return globalManager.uiPanelContainer->getCurrentPanel() || globalManager.uiClickContainer->top();
}

bool ContainerManager::hasWindow() const {
  // Only direct children are tested. Offers lie one level deeper, in offerContainer, so they do
  // not count as windows.
  auto isWindow = [](auto& child) { return dynamic_cast<PopUp*>(child.get()); };
  auto hasWindowOn = [&](auto& layer) { return std::ranges::any_of(layer->children(), isWindow); };
  return hasPage() || hasWindowOn(fixUIContainer) || hasWindowOn(panelContainer) || hasWindowOn(tipContainer);
}

bool ContainerManager::hasOffer() const {
  // The cast is unchecked, so nothing but pop-ups may be added to offerContainer. A disabled offer
  // no longer counts.
  return std::ranges::any_of(offerContainer->children(), [](auto& offer) { return static_cast<PopUp&>(*offer).enabled(); });
}

// One dialogue often follows another, so offers would have to wait for long if the dark veil covered them.
void ContainerManager::placeOffers(bool isNpcTalking) {
  constexpr int BEHIND_WINDOWS_Z = -1, VEIL_Z = 1;
  // The container must leave its old parent before it joins the other one.
  offerContainer->detach();
  if (isNpcTalking) globalManager.uiClickContainer->add(*offerContainer, VEIL_Z);
  else panelContainer->add(*offerContainer, BEHIND_WINDOWS_Z);
}

bool ContainerManager::mayInterrupt() const {
  auto* hero = globalData.selfStateInfo;
  auto& tutorial = *models::tutorialInfo;
  // Without a hero, nobody is fighting, so only the tutorial can forbid an interruption.
  bool isFighting = hero && hero->fightsByHand();
  return !isFighting && !tutorial.isLessonRunning() && !tutorial.isClickGuideShown;
}

void ContainerManager::closeAllWindows() {
  globalManager.uiPanelContainer->close();
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);
  bus().dispatch(GlobalEventType::scene_reConnect);
}

void ContainerManager::changeScene() {
  // Listeners learn that the map has been left before any window closes.
  bus().dispatch(GlobalEventType::scene_mapLeft);
  globalManager.uiPanelContainer->changeSceneClose();
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);
}

void ContainerManager::showNpcPanel(int npcId) {
  auto* npc = allTemplates::npcTemplateList->getTemplate(npcId);
  // Tested before anything is closed, so an unknown id or a click guide leaves the open windows
  // alone.
  if (!npc || models::tutorialInfo->isClickGuideShown) return;
  globalManager.uiPanelContainer->close();
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);
  globalManager.uiClickContainer->addItem(*make<NpcPanelView>(*npc), {.belowQuestions = true});  // below the result of a dungeon
}

void ContainerManager::showProgressBar(int64_t milliseconds, ProgressType::Type type, std::string_view text) {
  // There is one cast bar at a time, so a new one replaces a bar of any type.
  if (progressBar_) progressBar_->dispose();
  auto bar = make<BaseProgressBar>(milliseconds, type, text);
  // Centred by its left edge: in a window 960 wide, a bar of 300 starts at 480 - 150 = 330.
  bar->position(app().windowSize().w / 2 - bar->size().w / 2, 144);
  fixUIContainer->add(*bar, ABOVE_HUD_Z);
  if (type == BaseProgressBar::Ready) lowerRow.holdBackNews(*bar);  // a boss may have marked where it will strike
  // The layer holds the bar and this reference is weak, so it becomes empty when the bar is gone.
  progressBar_ = bar;
}

void ContainerManager::hideProgressBar(ProgressType::Type type) {
  if (hasProgressBar(type)) progressBar_->dispose();
}

void ContainerManager::showLoginPanel(std::string_view text) {
  if (!loginPanel_) loginPanel_ = make<LoginView>();
  // Set on every call, so the text also changes while the overlay is already open.
  loginPanel_->set("doingLabel", text);
  if (!loginPanel_->parent()) tipContainer->add(*loginPanel_);
  if (!sourceLoadPanel_) sourceLoadPanel_ = make<LoadingView>();  // loads its picture before the world opens
}

void ContainerManager::hideLoginPanel() {
  if (loginPanel_) loginPanel_->detach();
}

void ContainerManager::showSourceLoadPanel() {
  if (!sourceLoadPanel_) sourceLoadPanel_ = make<LoadingView>();
  // The view is reused, so the progress of the last loading must be reset.
  sourceLoadPanel_->setProgress(0);
  if (!sourceLoadPanel_->parent()) tipContainer->add(*sourceLoadPanel_);
}

void ContainerManager::hideSourceLoadPanel() {
  if (sourceLoadPanel_) sourceLoadPanel_->detach();
}

void ContainerManager::addSourceProgress(float percent) {
  // The steps add up, and setProgress() limits the sum: 90 and then 25 give 100. Without a loading
  // view the step is dropped.
  if (sourceLoadPanel_) sourceLoadPanel_->setProgress(sourceLoadPanel_->progress() + percent);
}

void ContainerManager::checkSocket() {
  // showDisconnectPanel() switches the check off, so a lost connection does not open a prompt in
  // every frame. The callback is passed as a copy and stays stored here.
  if (checkDisconnect_ && !serverSocket().isConnected()) showDisconnectPanel(texts("ContainerManager.text1"), onDisconnectCancel_);
  if (disconnectPanel_) keepOnTop(*disconnectPanel_);
}

void ContainerManager::showDisconnectPanel(std::string_view text, std::function<void()> onCancel) {
  // Switched off even if a prompt is already open. Otherwise the next frame after it closes could
  // open another, before the new connection is made.
  checkDisconnect_ = false;
  if (disconnectPanel_) return;
  bus().dispatch(GlobalEventType::tutorial_connectionLost);
  auto reconnect = [] {
    // The old data must be cleared before the listeners of global_reconnect start again.
    leaveRole();
    bus().dispatch(GlobalEventType::global_reconnect);
  };
  // Worked out before onCancel is moved into the question, since it would be unreliable
  // afterwards. Without a callback there is only the OK button.
  Alert::Kind kind = onCancel ? Alert::OkCancel : Alert::Ok;
  disconnectPanel_ = Alert::ask(
      *this, {.text = std::string(text), .kind = kind, .staysUntilAnswered = true, .onOk = reconnect, .onCancel = std::move(onCancel)});
}

void ContainerManager::hideDisconnectPanel() {
  // Disposing of the prompt is not an answer, so neither callback runs.
  if (disconnectPanel_) disconnectPanel_->dispose();
}
