#include "features/bonds/marry_friend_view.h"

#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/static/hero/career_type.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/windows/ui_click_container.h"

void MarryFriendView::ask(const Owner& asker, Friends friends, std::string_view nobodyKey, Picked picked) {
  if (friends.empty()) return notice().tip(texts(nobodyKey));
  globalManager.uiClickContainer->addItem(*make<MarryFriendView>(asker, std::move(friends), std::move(picked)));
}

MarryFriendView::MarryFriendView(const Owner& asker, Friends friends, Picked picked)
    : PopUp("WarmTipsView"),
      asker_(asker.lifeLine()),
      friends_(std::move(friends)),
      picked_(std::move(picked)),
      rows_(at<ListView>("list_panel"), [this](int64_t index) { return makeRow(static_cast<size_t>(index)); }) {
  set("LabelBMFont_8508_Copy0", texts("MarryFriendView.text1"));
  rows_.show(firstIndexes(friends_.size()));
}

Ref<Widget> MarryFriendView::makeRow(size_t index) {
  auto player = friends_[index]->info;
  auto row = make<View>("WarmTipsItem");
  row->set("title_label", player->nick);
  row->set("goLabel", texts(CareerType::getSexByCareer(player->career) ? "MarryFriendView.man" : "MarryFriendView.woman", player->level));
  auto pick = [this, player] {
    if (asker_.alive()) picked_(*player);
    dispose();
  };
  row->onTap("bg", pick, Click::Silent);
  return row;
}
