/*
 * Shows the bosses of one kind on eight cards and opens a pop-up for the card that is tapped. The
 * cards are created once and refilled from the model whenever a new list arrives, so a tap reads
 * the id that the card holds at that moment. The pop-up sends the player to the boss through a
 * global event.
 */
#include "features/bosses/world_boss_panel.h"

#include "core/events/bosses.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/static/copies/world_boss_template.h"
#include "data/static/world/monster_template.h"
#include "engine/base/chance.h"
#include "engine/base/find.h"
#include "features/bosses/boss_models.h"
#include "features/bosses/world_boss_item.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/windows/ui_panel_container.h"

WorldBossSelectView::WorldBossSelectView(int bossId) : PopUp("worldBossInfoList") {
  constexpr size_t MAX_SHOWN_DROPS = 8;
  // Both rows exist, because WorldBossPanel shows only bosses that have them.
  auto& row = *allTemplates::worldBossTemplateList->getTemplate(bossId);
  auto& monster = *allTemplates::monsterTemplateList->getTemplate(bossId);
  set("nameLabel", monster.name);
  set("levelLabel", "Lv", monster.level);
  set("dropLabel", texts(row.isJingYin() ? "JingyingBossSelectView.text1" : "WorldBossSelectView.text1"));
  set("accept_btn_Copy0", texts(row.isJingYin() ? "JingyingBossSelectView.text2" : "WorldBossSelectView.text2"));
  for (size_t i = 0; i < std::min(MAX_SHOWN_DROPS, row.items.size()); ++i)
    showReward(*this, formatText("goods%s", i + 1), {static_cast<int>(row.items[i])});
  // row refers to the entry in the template table, not to a local copy, so it can be used after
  // the constructor ends.
  onTap("accept_btn_Copy0", [this, &row] { goToBoss(row); }, Click::Silent);
}

void WorldBossSelectView::goToBoss(const WorldBossTemplateInfo& boss) {
  MapPlace destination{boss.mapId, {}};
  // One of the boss's positions is drawn at random; with none, the point keeps its default value.
  if (!boss.posList.empty()) destination.point = chance::pick(boss.posList);
  // The destination is complete before this, and nothing below uses the view's own members.
  dispose();
  // If the boss is on this map, the hero walks to it. Otherwise the change of map closes the window.
  if (boss.mapId == globalData.currentMapId) globalManager.uiPanelContainer->close();
  bus().dispatch(GlobalEventType::trigger_flyToPoint, destination);
}

WorldBossPanel::WorldBossPanel(bool isElite) : BasePanel("worldBossPanel"), isElite_(isElite) {
  constexpr int CARD_COUNT = 8;
  show("worldBoss_layer", !isElite);
  show("jingYing_layer", isElite);
  for (int i = 1; i <= 3; ++i) set(formatText("worldLabel%s", i), texts(formatText("WorldBossPanel.text%s", i)));
  for (int i = 1; i <= 5; ++i) set(formatText("eliteLabel%s", i), texts(formatText("JingyingBossPanel.text%s", i)));
  for (int i = 1; i <= CARD_COUNT; ++i) {
    auto* card = cards_.emplace_back(&put<WorldBossItem>(formatText("card%s", i), isElite));
    card->onTap("board", [this, card] {
      // An empty card has id 0 and opens nothing.
      if (card->bossId()) bossDetails_.reopen(card->bossId());
    });
  }
  models::worldBossList->addEventListener(GlobalEventType::sceneInfo_worldBossList, &WorldBossPanel::update, this);
  if (!isElite) CommonMessageAdder::sendBossUpdate();
  // Draws what the model already holds, without waiting for the server.
  update();
}

void WorldBossPanel::update() {
  auto& bosses = isElite_ ? models::worldBossList->jingyinList : models::worldBossList->bossList;
  // Cards beyond the end of the list get nullptr and turn empty; with three bosses, cards 4 to 8
  // do.
  for (auto [number, card] : numbered(cards_)) card->setData(findNth(bosses, number));
}
