/*
 * Displays one kind of pill for a companion and feeds it. update recomputes the counts when the
 * companion or the player's goods change, and feedPills sends the usable number through the row of
 * PILL_WORDS that belongs to this pill.
 */
#include "features/companions/pill_view.h"

#include "core/events/companions.h"
#include "core/events/goods.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/goods_template.h"
#include "features/companions/companion_checks.h"
#include "protocol/companions.h"
#include "ui/kit/cells/goods_label.h"

namespace {
struct PillWords {
  std::string_view nameKey, fullKey;
  void (*send)(CompanionKind::Kind kind, int count);
};
// Indexed by pill_, so the rows have to follow the order of CompanionFacts::Pill.
constexpr PillWords PILL_WORDS[] = {{"XiaofeiPanel.text38", "XiaofeiPanel.text31", XiaofeiMessageSender::sendQianNeng},
                                    {"XiaofeiPanel.text39", "XiaofeiPanel.text32", XiaofeiMessageSender::sendChengZhang},
                                    {"XiaofeiPanel.text51", "XiaofeiPanel.text52", CommonMessageAdder::sendUseFeiShengDan}};
}  // namespace

PillView::PillView(Companion& companion, CompanionFacts::Pill pill) : View("xiaofeiPill"), companion_(companion), pill_(pill) {
  // The picture's number joins the kind and the pill counted from 1: pill 0 of kind 2 uses
  // ui_xiaofei21.png.
  showFrame("item_icon", formatText("icon/ui_xiaofei%s%s.png", companion.kind, pill + 1));
  onTap("item_icon", [id = companion.facts.pills[pill].id] { showGoodsTip(id); });
  onTap("up_btn", [this] { feedPills(); });
  update();
  companion.addEventListener(GlobalEventType::companion_info, &PillView::update, this);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &PillView::update, this);
}

void PillView::update() {
  int takenCount = companion_.pills[pill_], count = countUsablePills(companion_, pill_);
  set("item_label", texts(PILL_WORDS[pill_].nameKey), "(", takenCount, ")");
  // The rate is a tenth of a percent per pill, so 25 pills show +2.5%; dividing by 10.0 keeps the
  // fraction.
  show("rateLabel", pill_ == CompanionFacts::ascension && takenCount > 0);
  set("rateLabel", texts("XiaofeiPanel.rate"), "+", takenCount / 10.0, "%");
  show("up_btn", count > 0);
  set("up_btn", texts("XiaofeiPanel.feed", count));
}

void PillView::feedPills() {
  // Counted again at the tap rather than taken from the caption; 0 leads to the notice instead of
  // a request.
  if (int count = countUsablePills(companion_, pill_)) PILL_WORDS[pill_].send(companion_.kind, count);
  else notice().showTip(texts(PILL_WORDS[pill_].fullKey));
}
