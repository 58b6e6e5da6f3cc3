/*
 * Shows the reminder text as it is when the window is built. Only the second button signs out; the
 * first is the window's close button.
 */
#include "features/settings/sign_out_tips_view.h"

#include "core/logout_reminder.h"
#include "features/settings/sign_out.h"
#include "ui/kit/text/captions.h"

SignOutTipsView::SignOutTipsView() : PopUp("signOutTipsView", "nomalBtn1") {
  setCaptions(
      *this,
      {{"Label_813164_Copy0", "SignOutTipsView.text17"}, {"nomalBtn1", "SignOutTipsView.text16"}, {"nomalBtn2", "SignOutTipsView.text15"}});

  showRichText("scrollView", logoutReminder().text());
  onTap("nomalBtn2", [this] {
    dispose();
    signOut();
  });
  closeOnMapChange();
}
