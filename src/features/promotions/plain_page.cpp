/*
 * Fills a page from a single row of the operators' table: the rules as rich text, the awards for
 * the player's career, and the button.
 */
#include "features/promotions/plain_page.h"

#include "core/triggers.h"
#include "data/model/goods/rewards.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"

BaseOperateActiveView::BaseOperateActiveView(const OperateActiveTemplateInfo& info) : OpenPage("operateActiveView") {
  constexpr size_t AWARD_CELL_COUNT = 4;
  setCaptions(*this, {{"rulesCaption", "BaseOperateActiveView.text3"},
                      {"awardCaption", "BaseOperateActiveView.text1"},
                      {"jumpBtn", "BaseOperateActiveView.text2"}});
  showRichText("rulesScroll", info.conditionList);
  auto awards = Rewards::ofCareer(info.itemList, selfInfo().career);
  // There are four cells, so a longer list of awards is logged as a mistake in the table.
  if (awards.size() > AWARD_CELL_COUNT) logLine(formatText("The activity %s has more than four awards", info.id));
  fillCells(*this, "cell", AWARD_CELL_COUNT, awards);
  // Holds a reference to the row and not a copy, so the row must outlive the page.
  onTap("jumpBtn", [&info] { triggers().handlerList(info.depoly); }, Click::Silent);
}
