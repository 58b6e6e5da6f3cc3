#include "features/bosses/world_boss_panel.h"

#include "core/events/boss.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/static/copies/world_boss_template.h"
#include "data/static/world/monster_template.h"
#include "features/bosses/boss_models.h"
#include "features/bosses/world_boss_item.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/windows/ui_panel_container.h"

WorldBossSelectView::WorldBossSelectView(int bossId) : PopUp("worldBossInfoList") {
  constexpr size_t DROPS = 8;
  // Both rows exist, because WorldBossPanel shows only bosses that have them.
  auto& row = *allTemplates::worldBossTemplateList->getTemplate(bossId);
  auto& monster = *allTemplates::monsterTemplateList->getTemplate(bossId);
  set("nameLabel", monster.name);
  set("levelLabel", "Lv.", monster.level);
  set("dropLabel", texts(row.isJingYin() ? "JingyingBossSelectView.text1" : "WorldBossSelectView.text1"));
  set("accept_btn_Copy0", texts(row.isJingYin() ? "JingyingBossSelectView.text2" : "WorldBossSelectView.text2"));
  for (size_t i = 0; i < std::min(DROPS, row.items.size()); ++i)
    showReward(*this, filled("goods%s", i + 1), {static_cast<int>(row.items[i])});
  onTap(
      "accept_btn_Copy0",
      [this, &row] {
        MapPlace place{row.mapId, {}};
        if (!row.posList.empty()) place.point = row.posList[static_cast<size_t>(chance::whole(0, std::ssize(row.posList) - 1))];
        dispose();
        // If the boss is on this map, the hero walks to it. Otherwise the change of map closes the window.
        if (row.mapId == globalData.currentMapId) globalManager.uiPanelContainer->close();
        bus().dispatch(GlobalEventType::trigger_flyToPoint, place);
      },
      Click::Silent);
}

WorldBossPanel::WorldBossPanel(bool elite) : BasePanel("worldBossPanel"), elite_(elite) {
  constexpr int CARDS = 8;
  show("worldBoss_layer", !elite);
  show("jingYing_layer", elite);
  for (int i = 1; i <= 3; ++i) set(filled("worldLabel%s", i), texts("WorldBossPanel.text" + std::to_string(i)));
  for (int i = 1; i <= 5; ++i) set(filled("eliteLabel%s", i), texts("JingyingBossPanel.text" + std::to_string(i)));
  for (int i = 1; i <= CARDS; ++i) {
    auto* card = cards_.emplace_back(&put<WorldBossItem>(filled("card%s", i), elite));
    card->onTap("board", [this, card] {
      if (card->bossId()) selected_.reopen(card->bossId());
    });
  }
  models::worldBossList->addEventListener(GlobalEventType::sceneInfo_worldBossList, &WorldBossPanel::update, this);
  if (!elite) CommonMessageAdder::sendBossUpdate();
  update();
}

void WorldBossPanel::update() {
  auto& bosses = elite_ ? models::worldBossList->jingyinList : models::worldBossList->bossList;
  for (size_t i = 0; i < cards_.size(); ++i) cards_[i]->setData(i < bosses.size() ? &bosses[i] : nullptr);
}

void WorldBossPanel::dispose() {
  selected_.close();
  BasePanel::dispose();
}
