#include "features/arena/arena_item_view.h"

#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "ui/kit/text/wording.h"

constexpr int SELECTION_MARK = 1075;

ArenaItemView::ArenaItemView(int kind) : View("ArenaItemView"), kind_(kind), mark_(at<Widget>("markPlace"), SELECTION_MARK, 1.2f) {
  show("card", false);
}

void ArenaItemView::showSelf(int rank, int bonus) {
  if (character_) character_->dispose();
  addFigure(selfInfo(), 2, DirectType::bottom);
  showTexts(selfInfo(), rank);
  if (bonus > 0) set("fightLabel", texts("OathApplyPanel.text2"), selfInfo().combat, "+", bonus);
}

void ArenaItemView::showOpponent(const ArenaRankItemInfo* entry) {
  constexpr float WAY = 60, SLIDING = 0.2f, FADING = 0.3f;
  auto before = std::exchange(character_, {});
  if (before) {
    before->stopActions();
    before->run(sequence(moveTo(SLIDING, {WAY, before->y()}), fadeOut(FADING), call([&figure = *before] { figure.dispose(); })));
  }
  show("card", false);
  if (entry) {
    addFigure(*entry->playerInfo, 1.5f, DirectType::leftBottom);
    showTexts(*entry->playerInfo, entry->rank);
  }
  if (before && character_) {
    character_->run(sequence(fadeIn(FADING), moveTo(SLIDING, character_->position())));
    character_->x(-WAY);
    character_->opacity(0);
  }
}

void ArenaItemView::showTexts(const FigurePlayerInfo& player, int rank) {
  bool fromAllServers = kind_ == ArenaKind::prestige && player.serverId != -1;
  show("card", true);
  set("rankLabel", rank > ArenaInfo::LAST_RANK ? texts("ArenaItemView.text1") : texts("ArenaItemView.text2", rank));
  set("nameLabel", fromAllServers ? withServer(player.serverId, player.nick) : player.nick);
  set("fightLabel", texts("OathApplyPanel.text2"), player.combat);
}

void ArenaItemView::addFigure(const FigurePlayerInfo& player, float size, int direction) {
  auto look = cloneFigurePlayerInfo(player)->characterInfo;
  look->hideWing = true;
  auto& figure = put<BaseCharacter>("figurePlace", look, BaseCharacter::Near);
  figure.scale(size);
  figure.y(FEET * size);
  figure.cascadeOpacity(true);
  figure.show(direction);
  character_ = figure;
}
