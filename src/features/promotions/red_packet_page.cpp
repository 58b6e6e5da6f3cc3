/*
 * Sets up the boxes in their locked state, then asks the server for the score. Each time the model
 * reports a score, updatePercent() redraws the label, the bar and the boxes. Boxes are numbered
 * from 1, in the order of RED_PACKET_BOXES, and the names of their controls end in that number.
 */
#include "features/promotions/red_packet_page.h"

#include <algorithm>

#include "core/events/gifts.h"
#include "core/events/promotions.h"
#include "core/modules.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/activities/open_info.h"
#include "data/model/welfare/recharge_gifts.h"
#include "data/static/activities/open_pages.h"
#include "engine/base/find.h"
#include "protocol/welfare.h"
#include "ui/kit/cells/goods_label.h"

using OpenPageType::RED_PACKET_BOXES;

OpenView19::OpenView19() : OpenPage("openViewHongBaoPanel") {
  set("rulesCaption", texts(Word::eventRules), ":");
  showRichText("rulesScroll", descriptions("10064"));
  set("goBtn", texts(Word::sendRedPacket));
  onTap("goBtn", [] { modules().open(GlobalEventType::scene_showRedBag); });
  auto rows = models::openInfo->getInfoByShowType(OpenPageType::redPackets);
  for (auto [box, neededScore] : numbered(RED_PACKET_BOXES)) {
    showGrey(formatText("box%s", box), true);
    set(formatText("boxLabel%s", box), texts("OpenView19.score", neededScore));
    // The template id is read now and kept by value, so a later tap doesn't need the rows. Box 1
    // uses shown value 0. With no rows the id is 0.
    onTap(formatText("box%s", box), [this, box, templateId = rows.empty() ? 0 : rows.front()->shown(box - 1)] {
      // Goes through all boxes so that the mark moves to the tapped one and leaves the others.
      for (int each = 1; each <= std::ssize(RED_PACKET_BOXES); ++each) show(formatText("selected%s", each), each == box);
      showGoodsTip(templateId);
    });
  }
  models::rechargeGifts->addEventListener(GlobalEventType::redPacket_updateScore, &OpenView19::updatePercent, this);
  CommonMessageAdder::sendReadPacketScore();
}

void OpenView19::updatePercent() {
  int64_t score = models::rechargeGifts->redPakectScore;
  set("scoreLabel", texts("OpenView19.text2", score));
  // The score of the last box is the full bar. If that were 1,000, a score of 455 would give 45.
  // The limits keep the bar between 1 and 100 percent, even for a score of 0 or one beyond the
  // last box.
  showPercent("scoreBar", static_cast<float>(std::clamp<int64_t>(score * 100 / RED_PACKET_BOXES.back(), 1, 100)));
  // Below the first box nothing has been reached, and the boxes keep the grey that the constructor
  // gave them.
  if (score < RED_PACKET_BOXES.front()) return;
  for (auto [box, neededScore] : numbered(RED_PACKET_BOXES)) {
    showGrey(formatText("box%s", box), score < neededScore);
    show(formatText("got%s", box), score >= neededScore);
  }
}
