#include "features/gifts/new_server_gift_view.h"

#include <algorithm>

#include "core/events/welfare.h"
#include "core/global_data.h"
#include "core/paths.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/welfare/welfare_template.h"
#include "engine/scene/label.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/shared/claim.h"
#include "ui/kit/shared/companion_figure.h"
#include "ui/kit/shared/price_view.h"
#include "ui/kit/shared/showcase.h"
#include "ui/kit/text/captions.h"

namespace {
constexpr size_t PACK_TABS = 3;
constexpr int PACK_CELLS = 4;
}  // namespace

NewServerGiftView::NewServerGiftView()
    : PopUp("newServerGiftView", "close_btn"),
      packs_(allTemplates::newServerGiftTemplateList->getTemplateList()),
      timeLeft_(at<Label>("time_label")) {
  setCaptions(*this, {{"Label_890424", "NewServerGiftView.text1"},
                      {"Label_890424_Copy0", "NewServerGiftViwe.text4"},
                      {"Label_890424_Copy1", "NewServerGiftViwe.text5"}});
  picture("bg_img", paths::getUISource("outPic/ui_NSGbg.jpg"));
  showRays(at<Widget>("effect"));
  onTap("pay_btn", [this] { accept(); });
  models::consumenGiftInfo->addEventListener(GlobalEventType::scene_show_newServerGiftIcon, &NewServerGiftView::newServerGiftUpdate, this);
  addTabs();
  startCountDown();
  show("pay_btn", !packs_.empty());
  setSelectView(static_cast<int>(std::min(packs_.size(), PACK_TABS)));
}

void NewServerGiftView::addTabs() {
  for (size_t i = 0; i < PACK_TABS; ++i) {
    std::string tab = filled("tab_btn%s", i + 1);
    show(tab, i < packs_.size());
    if (i < packs_.size()) set(tab, texts("NewServerGiftViwe.text1", packs_[i]->yuanbao));
    onTap(tab, [this, i] { setSelectView(static_cast<int>(i) + 1); });
  }
}

void NewServerGiftView::startCountDown() {
  int64_t left = globalData.openTime + NewServerGiftTemplateList::DAYS * SECONDS_A_DAY - serverSeconds();
  if (left > 0) timeLeft_.startShown(left);
}

void NewServerGiftView::setSelectView(int number) {
  if (std::exchange(selected_, number) == number) return;
  for (int tab = 1; tab <= static_cast<int>(PACK_TABS); ++tab) {
    frame(filled("tab_btn%s", tab), tab == number ? "btn/ui_tabBtn2_2.png" : "btn/ui_tabBtn2_1.png");
    at<Label>(filled("tab_btn%s/btnLabel", tab)).tint(tab == number ? palette::ink : palette::ivory);
  }
  set("contoursCount_label", pack().appearances_count);
  set("fightCount_label", "+", pack().fightCount);
  fillCells(*this, "goodsItem", PACK_CELLS, pack().award_list);
  showFigure();
  updateChargeBtn();
}

void NewServerGiftView::showFigure() {
  emptied(at<Widget>("figure"));
  if (pack().huaxingType < NewServerGiftTemplateInfo::pet || pack().huaxingType > NewServerGiftTemplateInfo::wing) return;
  auto& figure = put<CompanionFigure>("figure", pack().huaxingType, pack().huaxingId, 0);
  figure.position(static_cast<float>(numberAt(pack().point, 0)), static_cast<float>(numberAt(pack().point, 1)));
}

void NewServerGiftView::updateChargeBtn() {
  int64_t charged = models::consumenGiftInfo->chargeNum, missing = std::max<int64_t>(0, pack().yuanbao - charged);
  float done = missing == 0 ? 100 : 100.f * static_cast<float>(charged) / static_cast<float>(std::max(1, pack().yuanbao));
  percent("progressBar_Copy0", std::max(5.f, done));
  set("diamondCount_label", missing);
  set("pay_btn", texts(missing == 0 ? "common.btnlabel37" : "ZhuanXiangWelfarePanel.text7"));
  bool taken = models::consumenGiftInfo->hasGotList.contains(selected_);
  showClaim(*this, "pay_btn", "takenMark", taken ? Claim::taken : missing == 0 ? Claim::ready : Claim::leads);
}

void NewServerGiftView::newServerGiftUpdate() {
  if (!models::consumenGiftInfo->newServerGift) dispose();
  else if (selected_ > 0) updateChargeBtn();
}

void NewServerGiftView::accept() {
  if (models::consumenGiftInfo->chargeNum >= pack().yuanbao) return CommonMessageAdder::getNewServerGift(selected_);
  dispose();
  openRecharge();
}
