#include "features/settings/sign_out_tips_view.h"

#include "core/texts.h"
#include "core/unfinished.h"
#include "engine/scroll.h"
#include "features/settings/sign_out.h"
#include "ui/kit/rich_label.h"

SignOutTipsView::SignOutTipsView() : PopUp("signOutTipsView") {
  set("Label_813164_Copy0", texts("SignOutTipsView.text17"));
  set("nomalBtn1", texts("SignOutTipsView.text16"));
  set("nomalBtn2", texts("SignOutTipsView.text15"));

  auto& area = at<ScrollView>("scrollView");
  auto text = make<RichLabel>(unfinished().text(), area.size().w);
  area.innerSize(area.size().w, text->size().h);
  text->y(area.inner().size().h - text->size().h);
  area.add(*text);

  onTap("nomalBtn1", [this] { dispose(); });
  onTap("nomalBtn2", [this] {
    dispose();
    signOut();
  });
}
