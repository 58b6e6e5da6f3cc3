#include "features/album/collect_item_view.h"

#include "core/paths.h"
#include <algorithm>

#include "core/events/goods.h"
#include "core/modules.h"
#include "core/ticks.h"
#include "data/model/hero/character_info.h"
#include "data/model/hero/outfit_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/companion_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/fashion_template.h"
#include "data/static/table/columns.h"
#include "protocol/companion_kind.h"
#include "ui/kit/figures/base_character.h"
#include "ui/kit/shared/companion_figure.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

constexpr int COSTUME_KIND = TuJianTemplateInfo::COSTUME;

CollectItemView::CollectItemView() : View("CollectItemView") {
  picture("background", paths::getUISource("outPic/collectItemBg.png"));
  picture("goImg", paths::getUISource("outPic/collectBtnIcon.png"));
  onTap("goBtn", [this] { go(); });
}

void CollectItemView::setData(const TuJianTemplateInfo& series, int slot, bool collected) {
  if (figure_) figure_->dispose();
  set("nameLabel", "");
  bool listed = slot <= std::ssize(series.item);
  for (auto missing : {"cover", "goBtn", "goImg"}) show(missing, listed && !collected);
  if (!listed) return;
  auto& look = series.item[static_cast<size_t>(slot - 1)];
  kind_ = static_cast<int>(numberAt(look, 0));
  if (kind_ == COSTUME_KIND) showCostume(series.costumeFor(selfInfo().career));
  else if (CompanionKind::isKnown(kind_)) showCompanion(static_cast<int>(numberAt(look, 1)));
}

void CollectItemView::showCompanion(int id) {
  auto* row = companionFacts(kind_).figureRow(id);
  if (!row) return;
  set("nameLabel", row->name);
  showFigure(*make<CompanionFigure>(kind_, id, selfInfo().career));
}

void CollectItemView::showCostume(int64_t id) {
  auto* row = allTemplates::fashionTemplateList->getTemplate(id);
  if (!row) return;
  set("nameLabel", row->name);
  auto look = make<CharacterInfo>();
  look->showDefaultCloth = false;
  look->career = selfInfo().career;
  look->setStyleBin(CharacterInfo::fashion, row->templateId);
  look->defaultAnima = &AnimaInfoList::stand1;
  auto figure = make<BaseCharacter>(look);
  showFigure(*figure);
  figure->show(DirectType::bottom);
}

void CollectItemView::showFigure(Node& figure) {
  at<Widget>("figurePlace").add(figure);
  figure_ = WeakRef<Node>(figure);
  ticks().addTick(&CollectItemView::fitFigure, this);
}

// Figures differ in size and in where they stand. Once its pictures are there, each is measured and put into the middle.
void CollectItemView::fitFigure() {
  Rect drawn = figure_ ? figure_->drawnBounds() : Rect{};
  if (drawn.w <= 0 || drawn.h <= 0) return;
  ticks().removeTick(&CollectItemView::fitFigure, this);
  auto& place = at<Widget>("figurePlace");
  Point low = place.toLocal({drawn.x, drawn.y}), high = place.toLocal({drawn.x + drawn.w, drawn.y + drawn.h});
  auto [width, height] = place.size();
  float scale = std::min({1.f, width / (high.x - low.x), height / (high.y - low.y)});
  figure_->scale(scale);
  figure_->position((width - (low.x + high.x) * scale) / 2, (height - (low.y + high.y) * scale) / 2);
}

void CollectItemView::go() const {
  constexpr int TABS[] = {PanelTab::pet,    PanelTab::rider,  PanelTab::wing,   PanelTab::god,
                          PanelTab::sprite, PanelTab::fazhen, PanelTab::longhun};
  auto& self = selfInfo();
  if (kind_ == COSTUME_KIND)
    modules().open(GlobalEventType::scene_showFashionPanel, Ref<FashionInfo>(models::fashionInfo.get()), CareerType::getCareer(self.career),
                   self.userId);
  else if (CompanionKind::isKnown(kind_)) openWindow(kind_ <= CompanionKind::rider ? PanelTab::tab4 : PanelTab::tab2, TABS[kind_ - 1]);
}
