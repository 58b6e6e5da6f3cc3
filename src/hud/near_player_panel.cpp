/*
 * Fills two lists with the players and the gatherable objects around the hero and keeps them
 * current while the pop-up is open. A frame timer collects the ids from the scene and hands a list
 * new ids only when they differ from those shown, while team events refresh the team line
 * separately. Rows hold an id instead of an object and look the object up again on a tap, because
 * it may have left the scene by then.
 */
#include "hud/near_player_panel.h"

#include "core/events/icons.h"
#include "core/events/team.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/people/team_data.h"
#include "ui/kit/windows/alert.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

namespace {
constexpr int FRAMES_PER_UPDATE = 30;

Ref<Widget> makeNearRow(const std::string& name, int level, std::string_view actionKey, std::function<void()> act) {
  auto row = make<View>("nearPlayerItem");
  row->set("nameLabel", name);
  row->set("levelLabel", level, texts(Synonym::level));
  row->set("chooseBtn", texts(actionKey));
  row->onTap("chooseBtn", std::move(act));
  return row;
}
}  // namespace

NearPlayerPanel::NearPlayerPanel()
    : PopUp("nearPlayerPanel"),
      players_(at<ListView>("playerList"), [this](int64_t id) { return makePlayerRow(id); }),
      collects_(at<ListView>("collectList"), [this](int64_t id) { return makeCollectRow(id); }) {
  closeOnMapChange();
  onTap("inviteBtn", [this] { invite(); });
  onTap("leaveBtn", [this] { leaveTeam(); });
  models::teamData->addEventListener(GlobalEventType::team_update, &NearPlayerPanel::updateTeam, this);
  ticks().callEvery(FRAMES_PER_UPDATE, &NearPlayerPanel::updateView, this);
  // Fills both parts at once instead of waiting for the timer or a team event.
  updateView();
  updateTeam();
}

// The rows are sorted by id, so that they do not move under the finger when somebody walks.
void NearPlayerPanel::updateView() {
  std::vector<int64_t> players, collects;
  for (auto& [id, player] : sceneInfo().scenePlayerList.getNearlyPlayerList())
    if (player != selfOnMap().get() && !player->buffInfo.getIshide()) players.push_back(id);
  for (auto& [id, object] : sceneInfo().sceneCollectList.records()) collects.push_back(id);
  show("noPlayerLabel", players.empty());
  show("noCollectLabel", collects.empty());
  // Only ids are compared, so a new level or name of somebody already listed does not reach the
  // list from here.
  if (players != players_.ids()) players_.show(std::move(players));
  if (collects != collects_.ids()) collects_.show(std::move(collects));
}

void NearPlayerPanel::updateTeam() {
  std::string mates;
  // The separator goes in front of every name but the first: A and B become "A、B".
  for (auto& mate : models::teamData->getPlayerList()) mates += (mates.empty() ? "" : "、") + mate->nick;
  set("teamLabel", mates.empty() ? texts("NearPlayerPanel.alone") : texts("NearPlayerPanel.team", mates));
  show("leaveBtn", models::teamData->teamId > 0);
}

void NearPlayerPanel::invite() {
  auto isInTeam = [](int64_t id) { return models::teamData->getPlayer(id) != nullptr; };
  // This is also true for an empty list, so the tip covers both nobody around and nobody left to
  // invite.
  if (std::ranges::all_of(players_.ids(), isInTeam)) return notice().showTip(texts("NearPlayerPanel.nobody"));
  bus().dispatch(GlobalEventType::quickIcon_teamInvite);
  notice().showTip(texts("NearPlayerPanel.invited"));
}

void NearPlayerPanel::leaveTeam() {
  Alert::ask(*this, {.text = texts("NearPlayerPanel.leave"), .onOk = [] { CommonMessageAdder::sendTeamQuit(); }});
}

Ref<Widget> NearPlayerPanel::makePlayerRow(int64_t id) {
  auto player = sceneInfo().scenePlayerList.getPlayer(id);
  // The player may have gone since the ids were collected; an empty widget then takes the place of
  // the row.
  if (!player) return make<Widget>();
  return makeNearRow(player->getName(), player->getLevel(), "NearPlayerPanel.select", [this, id] {
    if (auto chosen = sceneInfo().scenePlayerList.getPlayer(id)) sceneInfo().setCurrentSelectObjInfo(chosen);
    dispose();
  });
}

Ref<Widget> NearPlayerPanel::makeCollectRow(int64_t id) {
  auto object = sceneInfo().sceneCollectList.getCollect(id);
  if (!object) return make<Widget>();
  return makeNearRow(object->getName(), object->getTemplate().minLevel, "NearPlayerPanel.gather", [this, id] {
    // If the object is gone, the hero stays where he is, but the panel still closes.
    if (auto chosen = sceneInfo().sceneCollectList.getCollect(id)) globalManager.sceneModule->walkTester.walkToCollect(chosen);
    dispose();
  });
}
