#include "ui/kit/windows/alert.h"

#include "core/events/global.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/server_clock.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/scroll_bar.h"
#include "ui/kit/text/rich_label.h"
#include "ui/kit/windows/ui_click_container.h"

constexpr float CHECK_ROW = 48;

WeakRef<Alert> Alert::ask(Owner& owner, Question question) {
  if (!question.noAlertKey.empty() && !NoAlertUtils::getIsShow(question.noAlertKey, question.price)) {
    if (question.onOk) question.onOk();
    return {};
  }
  auto alert = make<Alert>(owner, std::move(question));
  globalManager.uiClickContainer->addItem(*alert);
  return alert;
}

WeakRef<Alert> Alert::tell(std::string text, int seconds) {
  static Owner nobody;
  return ask(nobody, {.text = std::move(text), .kind = Ok, .seconds = seconds});
}

Alert::Alert(const Owner& owner, Question question)
    : PopUp("alertPanel"), question_(std::move(question)), owner_(owner.lifeLine()), day_(serverMidnight()) {
  int seconds = question_.kind == OtherPair || question_.kind == NoButton ? 0 : question_.seconds;
  set("titleLabel_Copy0", texts("ArenaAlertPanel.text1"));
  set("checkLabel", texts("StageReturnPanel.text10"));
  auto& area = at<ScrollView>("messageArea");
  if (question_.noAlertKey.empty()) {  // the text gets the space of the check box
    area.size(area.size().w, area.size().h + CHECK_ROW);
    area.y(area.y() - CHECK_ROW);
  }
  auto text = make<RichLabel>(question_.text, area.size().w);
  area.innerSize(area.size().w, text->size().h);  // a short text is centred, a long one scrolls
  Size room = area.inner().size();
  text->position((room.w - text->size().w) / 2, (room.h - text->size().h) / 2);
  area.add(*text);
  content().add(*make<ScrollBar>(area));

  bool single = question_.kind == Ok;
  show("nomalBtn1", question_.kind != NoButton);
  show("nomalBtn2", question_.kind != NoButton && !single);
  if (single) at<Button>("nomalBtn1").x(size().w / 2);
  show("checkBox", !question_.noAlertKey.empty());
  show("checkLabel", !question_.noAlertKey.empty());
  showCaptions(seconds);
  auto confirm = [this] {
    if (at<CheckBox>("checkBox").selected()) NoAlertUtils::setNotShow(question_.noAlertKey, question_.price);
    answer(true);
  };
  single ? onClose("nomalBtn1", confirm) : onTap("nomalBtn1", confirm);
  if (!single) onClose("nomalBtn2", [this] { answer(false); });
  if (seconds > 0) {
    count_.restWithout(at<Button>("nomalBtn1"));
    count_.start(seconds, [this](int left) { showCaptions(left); }, [this] { answer(question_.kind != Declining); });
  }
  if (question_.staysWithScene) return;
  closeWithScene();
  if (!single && seconds <= 0) bus().addEventListener(GlobalEventType::global_systemHour, &Alert::followDay, this);
}

void Alert::showCaptions(int left) {
  bool other = question_.kind == OtherPair, declining = question_.kind == Declining;
  std::string count = left > 0 ? std::to_string(left) : "";
  set("nomalBtn1", texts(other ? "common.btnlabel3" : "common.btnlabel1"), declining ? "" : count);
  set("nomalBtn2", texts(other ? "common.btnlabel4" : "common.btnlabel2"), declining ? count : "");
}

// Cancels the question after midnight, because prices and free attempts change then, and the text may be wrong.
void Alert::followDay() {
  if (serverMidnight() != day_) answer(false);
}

// Closes the box before the callback runs, because the callback may open another box.
void Alert::answer(bool ok) {
  auto reply = std::move(ok ? question_.onOk : question_.onCancel);
  LifeLine owner = owner_;
  dispose();
  if (reply && owner.alive()) reply();
}
