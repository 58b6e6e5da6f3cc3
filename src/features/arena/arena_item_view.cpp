#include "features/arena/arena_item_view.h"

#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "ui/kit/text/wording.h"

constexpr int SELECTION_MARK = 1075;
constexpr float FEET = 40;  // below the middle of a figure

ArenaItemView::ArenaItemView(int kind) : View("ArenaItemView"), kind_(kind), mark_(at<Widget>("markPlace"), SELECTION_MARK, 1.2f) {
  show("card", false);
  leaving_.setCallBack([this] {
    if (preCharacter_) preCharacter_->dispose();
  });
}

void ArenaItemView::showSelf(int rank, int bonus) {
  if (character_) character_->dispose();
  addFigure(selfInfo(), 2, DirectType::bottom);
  showTexts(selfInfo(), rank);
  if (bonus > 0) set("fightLabel", texts("OathApplyPanel.text2"), selfInfo().combat, "+", bonus);
}

void ArenaItemView::showOpponent(const ArenaRankItemInfo* entry) {
  entering_.setInfo({});
  leaving_.setInfo({});
  if (preCharacter_) preCharacter_->dispose();
  preCharacter_ = std::exchange(character_, {});
  show("card", false);
  if (entry) {
    addFigure(*entry->playerInfo, 1.5f, DirectType::leftBottom);
    showTexts(*entry->playerInfo, entry->rank);
  }
  if (preCharacter_) swapFigures();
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

void ArenaItemView::swapFigures() {
  constexpr float WAY = 60, STEP = 5, FADING = 15;
  leaving_.setInfo({{.target = *preCharacter_.get(), .type = PropInfo::X, .start = 0, .end = WAY, .speed = STEP},
                    {.target = *preCharacter_.get(), .type = PropInfo::Opacity, .start = 255, .end = 0, .speed = -FADING}});
  leaving_.pStart();
  if (!character_) return;
  character_->x(-WAY);
  character_->opacity(0);
  entering_.setInfo({{.target = *character_.get(), .type = PropInfo::Opacity, .start = 0, .end = 255, .speed = FADING},
                     {.target = *character_.get(), .type = PropInfo::X, .start = -WAY, .end = 0, .speed = STEP}});
  entering_.pStart();
}
