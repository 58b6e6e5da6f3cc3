/*
 * Fills a pop-up once, from the expedition state it is given, with the goods of the chapter's
 * chest, and closes it after sending the claim.
 */
#include "features/copies/expedition_chest.h"

#include "core/texts.h"
#include "data/static/copies/copy_template.h"
#include "features/copies/expedition.h"
#include "protocol/copies.h"
#include "ui/kit/cells/reward_cells.h"

CopyExpeditionAwardPanel::CopyExpeditionAwardPanel(const Expedition& expedition) : PopUp("copyCompleteAwardPanel") {
  constexpr size_t MAX_CELLS = 8;
  set("titleLabel", texts("CopyExpeditionAwardPanel.text1"));
  set("claimBtn", texts("CopyExpeditionAwardPanel.text2"));
  auto* chest = allTemplates::copyCompleteAwardTemplateList->getTemplate(int{CopyId::EXPEDITION}, expedition.nextChapterStart());
  Rewards goods = chest ? Rewards(chest->rewardItems) : Rewards{};
  for (size_t i = 0; i < std::min(MAX_CELLS, goods.size()); ++i) showReward(*this, formatText("awardCell%s", i + 1), goods[i]);

  // The number of the first boss after the chapter is the chest's key, 19 for chapterIndex 1. It
  // is copied, because this runs at the tap, when the expedition parameter may be gone.
  auto claim = [this, key = expedition.nextChapterStart()] {
    SceneMessageSender::sendCopyAwardGet(CopyId::EXPEDITION, key);
    dispose();
  };
  onTap("claimBtn", claim, Click::Silent);
  showUsable("claimBtn", expedition.isChestClaimable());
}
