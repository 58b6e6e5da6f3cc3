#include "features/festival/double_eleven_panel.h"

#include "core/events/activity.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/red_dots.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/activities/festival_template.h"
#include "features/festival/card_flip.h"
#include "features/festival/discount_shop.h"
#include "features/festival/double_eleven_info.h"
#include "features/festival/flash_sale.h"
#include "features/festival/group_buy.h"
#include "features/festival/recharge_tiers.h"
#include "features/festival/spending_rank.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/red_dot.h"

template <class Kind>
static Ref<View> buildPage() {
  return make<Kind>();
}

DoubleElevenPanel::DoubleElevenPanel() : PopUp("doubleElevenPanel"), tabs_(put<TabGroup>("tabs", TabGroup::Column)) {
  constexpr float HELP_WIDTH = 480, TAB_WIDTH = 142;
  picture("background", paths::getUISource("outPic/doubleEleven.png"));
  onHelpTap(*this, "helpBtn", "10035", HELP_WIDTH);

  bool festival = models::consumenGiftInfo->doubleEleven;
  bool tiers = festival && dayOfFestival() <= DoubleElevenSixTemplateInfo::DAYS;
  if (festival)
    pages_ = {{"DoubleElevenPanel.text1", buildPage<DoubleElevenViewOne>},
              {"DoubleElevenPanel.text2", buildPage<DoubleElevenViewTwo>},
              {"DoubleElevenPanel.text3", buildPage<DoubleElevenViewThree>},
              {"DoubleElevenPanel.text4", buildPage<DoubleElevenFour>}};
  if (tiers) pages_.push_back({"DoubleElevenPanel.text6", buildPage<DoubleElevenSix>});
  auto tiersTab = static_cast<int>(pages_.size());
  if (models::consumenGiftInfo->consumRank) pages_.push_back({"DoubleElevenPanel.text5", buildPage<DoubleElevenFive>});
  if (pages_.empty()) return;

  std::vector<std::string> labels;
  for (auto& page : pages_) labels.push_back(texts(page.key));
  tabs_.setData(labels, [this](int index) { setTabIndex(index); }, 1, TAB_WIDTH);
  if (tiers) addRedDot(tabs_.button(tiersTab), {PopType::doubleEleven});
  bus().addEventListener(GlobalEventType::doubleElevenJump, &DoubleElevenPanel::jumpToTab, this);
}

void DoubleElevenPanel::dispose() {
  for (auto& page : pages_)
    if (page.view) page.view->dispose();
  PopUp::dispose();
}

void DoubleElevenPanel::jumpToTab(int index) {
  if (index >= 1 && index <= std::ssize(pages_)) tabs_.setIndex(index);
}

void DoubleElevenPanel::setTabIndex(int index) {
  for (auto& page : pages_)
    if (page.view) page.view->detach();
  auto& page = pages_[static_cast<size_t>(index - 1)];
  if (!page.view) page.view = page.build();
  at<Widget>("pageLayer").add(*page.view);
}
