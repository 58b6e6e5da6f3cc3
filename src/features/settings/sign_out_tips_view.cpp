#include "features/settings/sign_out_tips_view.h"

#include "core/texts.h"
#include "core/unfinished.h"
#include "features/settings/sign_out.h"

SignOutTipsView::SignOutTipsView() : PopUp("signOutTipsView", "nomalBtn1") {
  set("Label_813164_Copy0", texts("SignOutTipsView.text17"));
  set("nomalBtn1", texts("SignOutTipsView.text16"));
  set("nomalBtn2", texts("SignOutTipsView.text15"));

  showRichText("scrollView", logoutReminder().text());
  onTap("nomalBtn2", [this] {
    dispose();
    signOut();
  });
  closeOnMapChange();
}
