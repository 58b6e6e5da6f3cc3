/*
 * Opens question boxes and carries each one to at most one reply. ask() either replies at once or
 * puts a new box on uiClickContainer; the constructor then builds the text, the buttons and, if
 * wanted, a countdown. Taps, the countdown and the change of day all end in answer(), which closes
 * the box and runs the matching callback. question_ is shared by all these steps, so its timeout
 * must be settled before the captions are written.
 */
#include "ui/kit/windows/alert.h"

#include "core/events/global.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/server_clock.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "ui/kit/controls/scroll_bar.h"
#include "ui/kit/text/rich_label.h"
#include "ui/kit/windows/ui_click_container.h"

constexpr float CHECK_BOX_HEIGHT = 48;

WeakRef<Alert> Alert::ask(Owner& owner, Question question) {
  // Here onOk runs inside ask(), before the caller gets its result, and the result is empty.
  // Callers must therefore test the reference before they use it.
  if (!question.noAlertKey.empty() && !NoAlertUtils::getIsShow(question.noAlertKey, question.price)) {
    if (question.onOk) question.onOk();
    return {};
  }
  auto alert = make<Alert>(owner, std::move(question));
  globalManager.uiClickContainer->addItem(*alert);
  return alert;
}

WeakRef<Alert> Alert::tell(std::string text, int timeoutSeconds) {
  // The constructor needs an owner even without callbacks. This one is static, so it outlives the
  // call.
  static Owner nobody;
  return ask(nobody, {.text = std::move(text), .kind = Ok, .timeoutSeconds = timeoutSeconds});
}

Alert::Alert(const Owner& owner, Question question)
    : PopUp("alertPanel"), question_(std::move(question)), owner_(owner.lifeLine()), midnight_(serverMidnight()) {
  bool isUntimedKind = question_.kind == YesNo || question_.kind == NoButton;
  // Cleared before addButtons() runs, so these kinds show no seconds and start no countdown.
  if (isUntimedKind) question_.timeoutSeconds = 0;
  set("titleLabel_Copy0", texts(Word::hint));
  showText();
  addButtons();
  if (question_.timeoutSeconds > 0) {
    countDown_.pauseWhileCovered(at<Button>("nomalBtn1"));
    // At zero, Ok and OkCancel answer true and CancelOnTimeout answers false. The countdown calls
    // answer() directly, so it does not store the state of the check box.
    countDown_.start(
        question_.timeoutSeconds, [this](int secondsLeft) { showCaptions(secondsLeft); },
        [this] { answer(question_.kind != CancelOnTimeout); });
  }
  if (question_.staysUntilAnswered) return;
  closeOnMapChange();
  // A notice has nothing to cancel, and a countdown ends the box by itself, so neither listens for
  // the new day.
  bool waitsForAnswer = question_.kind != Ok && question_.timeoutSeconds <= 0;
  if (waitsForAnswer) bus().addEventListener(GlobalEventType::global_systemHour, &Alert::cancelOnNewDay, this);
}

void Alert::showText() {
  bool hasCheckBox = !question_.noAlertKey.empty();
  show("checkBox", hasCheckBox);
  show("checkLabel", hasCheckBox);
  set("checkLabel", texts(Word::notAgainToday));
  auto& area = at<ScrollView>("messageArea");
  if (!hasCheckBox) {  // the text gets the space of the check box
    area.size(area.size().w, area.size().h + CHECK_BOX_HEIGHT);
    area.y(area.y() - CHECK_BOX_HEIGHT);
  }
  auto text = make<RichLabel>(question_.text, area.size().w);
  area.innerSize(area.size().w, text->size().h);  // a short text is centred, a long one scrolls
  // Read back after innerSize(), because the inner area may be higher than the text. With an inner
  // height of 200 and a text of 60, the text starts at (200 - 60) / 2 = 70.
  Size inner = area.inner().size();
  text->position((inner.w - text->size().w) / 2, (inner.h - text->size().h) / 2);
  area.add(*text);
  content().add(*make<ScrollBar>(area));
}

void Alert::addButtons() {
  bool hasTwoButtons = question_.kind != Ok && question_.kind != NoButton;
  show("nomalBtn1", question_.kind != NoButton);
  show("nomalBtn2", hasTwoButtons);
  showCaptions(question_.timeoutSeconds);
  auto confirm = [this] {
    // Stored before answer(), which disposes of the box and its widgets.
    if (at<CheckBox>("checkBox").selected()) NoAlertUtils::setNotShow(question_.noAlertKey, question_.price);
    answer(true);
  };
  if (question_.kind == Ok) {
    // The only button moves to the middle and also serves as the close button, so Escape confirms
    // a notice.
    at<Button>("nomalBtn1").x(size().w / 2);
    onClose("nomalBtn1", confirm);
  } else {
    onTap("nomalBtn1", confirm);
    onClose("nomalBtn2", [this] { answer(false); });
  }
}

void Alert::showCaptions(int secondsLeft) {
  bool isYesNo = question_.kind == YesNo;
  bool cancelsOnTimeout = question_.kind == CancelOnTimeout;
  // The seconds stand on the button that the countdown will trigger: with 5 left, OkCancel adds
  // "5" to the first caption and CancelOnTimeout adds it to the second.
  std::string count = secondsLeft > 0 ? std::to_string(secondsLeft) : "";
  set("nomalBtn1", texts(isYesNo ? "common.btnlabel3" : Word::ok), cancelsOnTimeout ? "" : count);
  set("nomalBtn2", texts(isYesNo ? "common.btnlabel4" : Word::cancel), cancelsOnTimeout ? count : "");
}

// Cancels the question after midnight, because prices and free attempts change then, and the text may be wrong.
void Alert::cancelOnNewDay() {
  // The event alone cancels nothing; the start of the day must differ from the one stored when the
  // box opened.
  if (serverMidnight() != midnight_) answer(false);
}

// Closes the box before the callback runs, because the callback may open another box.
void Alert::answer(bool ok) {
  auto reply = std::move(ok ? question_.onOk : question_.onCancel);  // at most once, even if the countdown ends in the same frame
  dispose();
  // An empty reply is normal: tell() passes no callbacks, and the box then just closes.
  if (reply && owner_.isAlive()) reply();
}
