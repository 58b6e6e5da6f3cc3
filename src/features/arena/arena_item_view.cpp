/*
 * Draws a hero's figure and texts on a card, either for the player or for an opponent. Both ways
 * go through addFigure(), which builds the figure and remembers it in character_, and then
 * showTexts(). Replacing an opponent slides the old figure out and the new one in, while a figure
 * on an empty card appears at once.
 */
#include "features/arena/arena_item_view.h"

#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/effect_template.h"
#include "ui/kit/text/wording.h"

ArenaItemView::ArenaItemView(ArenaKind::Kind kind)
    : View("ArenaItemView"), kind_(kind), selectionMark_(at<Widget>("markPlace"), EffectTemplateList::seatRing, 1.2f) {
  show("card", false);
}

void ArenaItemView::showSelf(int rank, int bonus) {
  if (character_) character_->dispose();
  addFigure(selfInfo(), 2, DirectType::bottom);
  showTexts(selfInfo(), rank);
  // Replaces the combat text that showTexts() has just set, so it has to come last.
  if (bonus > 0) set("fightLabel", texts("OathApplyPanel.text2"), selfInfo().combat, "+", bonus);
}

void ArenaItemView::showOpponent(const ArenaRankItemInfo* opponent) {
  constexpr float SLIDE_DISTANCE = 60, SLIDE_SECONDS = 0.2f, FADE_SECONDS = 0.3f;
  auto previous = std::exchange(character_, {});
  if (previous) {
    previous->stopActions();
    previous->run(sequence(moveTo(SLIDE_SECONDS, {SLIDE_DISTANCE, previous->y()}), fadeOut(FADE_SECONDS),
                           call([&figure = *previous] { figure.dispose(); })));
  }
  show("card", false);
  if (opponent) {
    addFigure(*opponent->playerInfo, 1.5f, DirectType::leftBottom);
    showTexts(*opponent->playerInfo, opponent->rank);
  }
  if (previous && character_) {
    // The target position is read before the figure is moved aside, so it slides back to its
    // proper place.
    character_->run(sequence(fadeIn(FADE_SECONDS), moveTo(SLIDE_SECONDS, character_->position())));
    character_->x(-SLIDE_DISTANCE);
    character_->opacity(0);
  }
}

void ArenaItemView::showTexts(const FigurePlayerInfo& player, int rank) {
  bool showsServer = kind_ == ArenaKind::prestige && player.serverId != -1;
  show("card", true);
  set("rankLabel", rank > ArenaInfo::LAST_RANK ? texts("ArenaItemView.text1") : texts("ArenaItemView.text2", rank));
  set("nameLabel", showsServer ? withServer(player.serverId, player.nick) : player.nick);
  set("fightLabel", texts("OathApplyPanel.text2"), player.combat);
}

void ArenaItemView::addFigure(const FigurePlayerInfo& player, float size, int direction) {
  // A clone, because hiding the wings must not change the look of the player passed in.
  auto look = cloneFigurePlayerInfo(player)->characterInfo;
  look->hideWing = true;
  auto& figure = put<BaseCharacter>("figurePlace", look, BaseCharacter::Near);
  figure.scale(size);
  // The offset grows with the figure: 80 points at size 2, 60 at 1.5.
  figure.y(FIGURE_FEET_Y * size);
  figure.cascadeOpacity(true);
  figure.show(direction);
  character_ = figure;
}
