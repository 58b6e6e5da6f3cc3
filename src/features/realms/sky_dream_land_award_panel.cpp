/*
 * Fills a list with one item for each source of rewards: a title and up to five goods.
 * REWARD_SOURCES pairs each title with the member of the realm's row that holds its goods, so the
 * same item type serves all sources.
 */
#include "features/realms/sky_dream_land_award_panel.h"

#include "core/texts.h"
#include "data/static/copies/sky_dream_land_template.h"
#include "ui/kit/cells/reward_cells.h"

namespace {
// `goods` points to a member, not to data, and gets its list only when combined with a realm. To
// add a source, add a row to the table below.
struct RewardSource {
  const char* titleKey;
  std::vector<Reward> SkyDreamLandTemplateInfo::* goods;
};
constexpr RewardSource REWARD_SOURCES[] = {{"SkyDreamLandAwardItemView.text1", &SkyDreamLandTemplateInfo::boxItemList},
                                           {"SkyDreamLandAwardItemView.text2", &SkyDreamLandTemplateInfo::monsterItemList},
                                           {"SkyDreamLandAwardItemView.text3", &SkyDreamLandTemplateInfo::bossItemList}};

struct SkyDreamLandAwardItemView : View {
  SkyDreamLandAwardItemView(const RewardSource& source, const SkyDreamLandTemplateInfo& realm) : View("skyDreamLandAwardItem") {
    constexpr size_t MAX_SHOWN_GOODS = 5;
    set("titleName", texts(source.titleKey));
    // A copy, because the next line shortens it and the table must keep its full list.
    Rewards goods = realm.*source.goods;
    // The minimum matters: resizing a shorter list to five would add blank rewards.
    goods.resize(std::min(MAX_SHOWN_GOODS, goods.size()));
    showRewards(*this, "awardArea", goods);
  }
};
}  // namespace

SkyDreamLandAwardPanel::SkyDreamLandAwardPanel() : PopUp("ArenaRankAwardPanel") {
  set("title_label", texts("SkyDreamLandAwardPanel.text2"));
  auto& realms = allTemplates::skyDreamLandTemplateList->getTemplates();
  // The first realm in the table stands for them all. With an empty table the list stays empty.
  if (!realms.empty()) fillList<SkyDreamLandAwardItemView>("listView", REWARD_SOURCES, realms.front());
}
