/*
 * Shows one look of an album series as a figure with its name, and opens the page it comes from.
 * setData() picks the look and remembers its kind, which decides between costume and companion
 * both for the figure and later for the tap on the button.
 */
#include "features/album/collect_item_view.h"

#include "core/events/outfits.h"
#include "core/modules.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/companion_template.h"
#include "data/static/hero/fashion_template.h"
#include "data/static/table/columns.h"
#include "engine/base/find.h"
#include "protocol/companion_kind.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/kit/figures/standing_figure.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

constexpr int COSTUME_KIND = TuJianTemplateInfo::COSTUME;

CollectItemView::CollectItemView() : View("CollectItemView") {
  showArt("background", "outPic/collectItemBg.png");
  showArt("goImg", "outPic/collectBtnIcon.png");
  onTap("goBtn", [this] { openSource(); });
}

void CollectItemView::setData(const TuJianTemplateInfo& series, int lookNumber, bool isCollected) {
  // The view is reused for other series. Figure and name are emptied first, so they stay empty if
  // there is no such look or no row for it.
  clearArea(at<Widget>("figurePlace"));
  set("nameLabel", "");
  auto* look = findNth(series.item, lookNumber);
  for (auto missing : {"cover", "goBtn", "goImg"}) show(missing, look && !isCollected);
  if (!look) return;
  kind_ = look->kind;
  // A costume depends on the career of the player, so its id comes from the series and not from
  // the look.
  if (kind_ == COSTUME_KIND) showCostume(series.costumeIdFor(selfInfo().career));
  else if (CompanionKind::isKnown(kind_)) showCompanion(CompanionKind::Kind{kind_}, look->id);
}

void CollectItemView::showCompanion(CompanionKind::Kind kind, int id) {
  // Indexed by kind - 1, like COMPANION_TABS: kind 1 has scale 0.55 and the tab `pet`, kind 4 has
  // 0.8 and `god`. A new kind needs an entry at the same place in both.
  constexpr float FIGURE_SCALES[] = {0.55f, 0.4f, 0.5f, 0.8f, 0.7f, 0.45f, 0.45f};  // by kind of companion
  auto* row = companionFacts(kind).stageRow(id);
  if (!row) return;
  set("nameLabel", row->name);
  put<CompanionFigure>("figurePlace", kind, id, selfInfo().career).scale(FIGURE_SCALES[kind - 1]);
}

void CollectItemView::showCostume(int64_t id) {
  constexpr float COSTUME_Y = -12;
  auto* row = allTemplates::fashionTemplateList->getTemplate(id);
  if (!row) return;
  set("nameLabel", row->name);
  auto figure = make<BaseCharacter>(costumeLook(selfInfo().career, row->templateId));
  figure->y(COSTUME_Y);
  at<Widget>("figurePlace").add(*figure);
  figure->show(DirectType::bottom);
}

void CollectItemView::openSource() const {
  constexpr PanelTab::Id COMPANION_TABS[] = {PanelTab::pet,    PanelTab::rider,  PanelTab::wing,   PanelTab::god,
                                             PanelTab::sprite, PanelTab::fazhen, PanelTab::longhun};
  // Costumes have no entry in COMPANION_TABS; their panel is opened by an event that carries the
  // player's own fashion data.
  if (kind_ == COSTUME_KIND)
    modules().open(GlobalEventType::scene_showFashionPanel, Ref<FashionInfo>(models::fashionInfo.get()), baseCareer(), selfInfo().userId);
  else if (CompanionKind::isKnown(kind_)) openPage(COMPANION_TABS[kind_ - 1]);
}
