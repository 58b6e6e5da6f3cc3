#include "features/promotions/red_packet_page.h"

#include <algorithm>

#include "core/events/activity.h"
#include "core/events/welfare.h"
#include "core/texts.h"
#include "data/model/activities/open_info.h"
#include "data/model/welfare/recharge_gifts.h"
#include "data/static/activities/open_pages.h"
#include "engine/scene/sprite.h"
#include "protocol/promotions.h"
#include "ui/kit/cells/goods_label.h"

using OpenPageType::RED_PACKET_BOXES;

OpenView19::OpenView19() : OpenPage("openViewHongBaoPanel") {
  set("rulesCaption", texts("MatterPanel.text1"), "：");
  showRichText("rulesScroll", descriptions("10064"));
  set("goBtn", texts("OpenView19.text1"));
  onTap("goBtn", [] { bus().dispatch(GlobalEventType::scene_showRedBag); });
  auto rows = models::openInfo->getInfoByShowType(OpenPageType::redPackets);
  for (size_t box = 1; box <= RED_PACKET_BOXES.size(); ++box) {
    at<Sprite>(formatText("box%s", box)).grey(true);
    set(formatText("boxLabel%s", box), texts("OpenView19.score", RED_PACKET_BOXES[box - 1]));
    onTap(formatText("box%s", box), [this, box, goodsId = rows.empty() ? 0 : rows.front()->shown(box - 1)] {
      for (size_t each = 1; each <= RED_PACKET_BOXES.size(); ++each) show(formatText("selected%s", each), each == box);
      showGoodsTip(goodsId);
    });
  }
  models::rechargeGifts->addEventListener(GlobalEventType::redPacket_updateScore, &OpenView19::updatePercent, this);
  CommonMessageAdder::sendReadPacketScore();
}

void OpenView19::updatePercent() {
  int64_t score = models::rechargeGifts->redPakectScore;
  set("scoreLabel", texts("OpenView19.text2", score));
  showPercent("scoreBar", static_cast<float>(std::clamp<int64_t>(score * 100 / RED_PACKET_BOXES.back(), 1, 100)));
  if (score < RED_PACKET_BOXES.front()) return;
  for (size_t box = 1; box <= RED_PACKET_BOXES.size(); ++box) {
    at<Sprite>(formatText("box%s", box)).grey(score < RED_PACKET_BOXES[box - 1]);
    show(formatText("got%s", box), score >= RED_PACKET_BOXES[box - 1]);
  }
}
