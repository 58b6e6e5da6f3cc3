#include "features/tutorial/guide_accept_view.h"

#include "core/events/scene.h"
#include "core/paths.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/companion_template.h"
#include "features/tutorial/pieces.h"
#include "protocol/companions.h"
#include "ui/kit/shared/companion_figure.h"

constexpr int TICKS_A_SECOND = 60, SECONDS_SHOWN = 5;

GuideAcceptView::GuideAcceptView(int giftKind, std::function<void()> closed)
    : PopUp("guideAcceptPanel"), closed_(std::move(closed)), ticksLeft_(SECONDS_SHOWN * TICKS_A_SECOND) {
  picture("bg", paths::getUISource("outPic/god_compareBG.png"));
  showCompanion(giftKind);
  set("accept_btn", texts("common.btnlabel37"), SECONDS_SHOWN);
  addFinger(at<Widget>("accept_btn"), {48, -8}, 1);
  onTap("accept_btn", [this] { hideFormClickContainer(); });
  content().onTap([this] {
    sounds::playSound(sounds::BTN);
    hideFormClickContainer();
  });
  bus().addEventListener(GlobalEventType::scene_closeOtherPanel, &GuideAcceptView::close, this);
  ticks().addTick(&GuideAcceptView::tick, this);
}

void GuideAcceptView::showCompanion(int giftKind) {
  constexpr std::array INFOS = {"GuideAcceptView.text3", "GuideAcceptView.text2", "GuideAcceptView.text5", "GuideAcceptView.text4",
                                "GuideAcceptView.text6"};
  int kind = GiftKind::companionOf(giftKind);
  if (kind == 0) return;
  CommonMessageAdder::sendActiveCompanion(kind);
  set("info_label", texts(INFOS[static_cast<size_t>(giftKind - 1)]));
  if (auto* row = companionFacts(kind).stageRow(1)) set("name_label", row->name);
  Size area = at<Widget>("show_panel").size();
  put<CompanionFigure>("show_panel", kind, 1, selfInfo().career).position(area.w / 2, area.h / 2);
}

// In the first second a tap is meant for what it has covered.
void GuideAcceptView::hideFormClickContainer() {
  if (ticksLeft_ <= (SECONDS_SHOWN - 1) * TICKS_A_SECOND) close();
}

void GuideAcceptView::tick() {
  if (--ticksLeft_ == 0) return close();
  if (ticksLeft_ % TICKS_A_SECOND == 0) set("accept_btn", texts("common.btnlabel37"), ticksLeft_ / TICKS_A_SECOND);
}

void GuideAcceptView::close() {
  auto closed = std::move(closed_);
  dispose();
  if (closed) closed();
}
