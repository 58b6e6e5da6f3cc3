/*
 * Shows the 3v3 ranking in pages, the player's own row and the season awards of four tiers. The
 * paged list asks the server for its pages, and each answer arrives in updateRank, which adds the
 * rows and refreshes the own row. The tiers come from the static templates, so they are filled
 * once, in the constructor.
 */
#include "features/arena/chaos_rank_panel.h"

#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/arena/arena_template.h"
#include "data/static/hero/career_type.h"
#include "features/arena/award_list_panel.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/captions.h"

// The last page follows from the other two numbers: 11 pages of 9 rows end at rank 99, so rank 100
// needs a twelfth.
constexpr int CHAOS_RANK_ROWS = 9, CHAOS_LAST_RANK = 100, CHAOS_LAST_PAGE = 12;

ChaosRankItemView::ChaosRankItemView() : View("chaosRankItem") {}

void ChaosRankItemView::setData(const RankInfo3V3::Row& row) {
  // A rank of 0 or less counts as unlisted, like one above 100, and both get the text "100+".
  bool isListed = row.rank >= 1 && row.rank <= CHAOS_LAST_RANK;
  showRank(*this, "rankIcon", "rankLabel", row.rank, isListed ? "" : "100+");
  set("nameLabel", row.name);
  set("careerLabel", CareerType::getCareerName(row.career));
  set("fightLabel", row.fight);
  set("duanLabel", ChaosTemplateList::getDuanWei(row.duan));
  set("scoreLabel", row.score);
}

ChaosRankPanel::ChaosRankPanel()
    : PopUp("chaosRankPanel"),
      ranking_(*this, CHAOS_RANK_ROWS, [](int page) { SceneMessageSender::sendGet3V3RankInfo(page, CHAOS_RANK_ROWS); }),
      own_(put<ChaosRankItemView>("ownRow")) {
  own_.show("rankIcon", false);  // until the player's own rank is known
  showCaptions();
  showTiers();
}

void ChaosRankPanel::showCaptions() {
  setCaptions(*this, {{"titleLabel", "ChaosRankPanel.text1"},
                      {"rankCaptionLabel", "ChaosRankPanel.text2"},
                      {"nameCaptionLabel", "ChaosRankPanel.text3"},
                      {"careerCaptionLabel", "ChaosRankPanel.text4"},
                      {"fightCaptionLabel", "ChaosRankPanel.text5"},
                      {"duanCaptionLabel", "ChaosRankPanel.text6"},
                      {"scoreCaptionLabel", "ChaosRankPanel.text7"},
                      {"ownCaptionLabel", "ChaosRankPanel.text9"},
                      {"awardCaptionLabel", "ChaosRankPanel.text8"}});
}

void ChaosRankPanel::showTiers() {
  constexpr int TIERS = 4;
  for (int tier = 1; tier <= TIERS; ++tier) {
    auto* row = allTemplates::chaosTemplateList->getQuarterTemplate(tier);
    if (!row) continue;
    set(formatText("tierLabel%s", tier), row->minRank < row->maxRank ? texts("ChaosRankPanel.text10", row->minRank, row->maxRank)
                                                                     : texts("ArenaItemView.text2", row->minRank));
    // Each tier shows no more than its first two goods.
    showRewards(*this, formatText("awardArea%s", tier), firstRewards(row->awardList, 2));
  }
}

void ChaosRankPanel::updateRank(RankInfo3V3 page) {
  // Page 12 covers ranks 100 to 108, so only its first row is kept. The page was passed by value,
  // so the caller's message does not change.
  std::erase_if(page.rows, [](auto& row) { return row.rank > CHAOS_LAST_RANK; });
  ranking_.add(page.rows, std::min(page.totalPage, CHAOS_LAST_PAGE));
  // For the player's own row, the rank, division and score are taken from the message, and the
  // name, career and combat strength from local data.
  own_.setData({.rank = page.own.rank,
                .career = selfInfo().career,
                .name = selfInfo().nick,
                .fight = selfInfo().combat,
                .duan = page.own.duan,
                .score = page.own.score});
}
