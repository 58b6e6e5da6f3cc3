/*
 * Lists friends in a pop-up and hands the tapped one to the caller's callback. The pop-up lives in
 * the click container, not in the panel that asked for it, so it watches that panel's life and
 * drops the callback once the panel is gone.
 */
#include "features/bonds/marry_friend_view.h"

#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/static/hero/career_type.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/windows/ui_click_container.h"

void MarryFriendView::letPlayerPick(const Owner& owner, Friends friends, std::string_view noFriendsKey, Callback onPicked) {
  if (friends.empty()) return notice().showTip(texts(noFriendsKey));
  // The list and callback are moved into the window, which needs them until a row is tapped.
  globalManager.uiClickContainer->addItem(*make<MarryFriendView>(owner, std::move(friends), std::move(onPicked)));
}

MarryFriendView::MarryFriendView(const Owner& owner, Friends friends, Callback onPicked)
    : PopUp("WarmTipsView"),
      ownerLife_(owner.lifeLine()),
      friends_(std::move(friends)),
      onPicked_(std::move(onPicked)),
      rows_(at<ListView>("list_panel"), [this](int64_t index) { return makeRow(index); }) {
  set("LabelBMFont_8508_Copy0", texts("MarryFriendView.text1"));
  rows_.show(allIndexes(friends_.size()));
}

Ref<Widget> MarryFriendView::makeRow(size_t index) {
  auto player = friends_[index]->info;
  auto row = make<View>("WarmTipsItem");
  row->set("title_label", player->nick);
  row->set("goLabel", texts(CareerType::getSexByCareer(player->career) ? "MarryFriendView.man" : "MarryFriendView.woman", player->level));
  // The callback runs before dispose(), because it is a member of the window being closed. It
  // usually captures the panel that asked, hence the test that this owner is still alive. The
  // window closes in either case.
  auto pick = [this, player] {
    if (ownerLife_.isAlive()) onPicked_(*player);
    dispose();
  };
  row->onTap("bg", pick, Click::Silent);
  return row;
}
