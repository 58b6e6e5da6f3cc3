/*
 * Watches the screen on behalf of a scenario: it waits for nodes and notices, reads texts and
 * numbers, and records screenshots. Conditions are tested through stage().runUntil() until they
 * hold or the time is up. After a vain wait, waitUntil() and waitForNotice() abort the scenario,
 * whereas expect() only reports a fault. The screenshot functions build on one another: the one
 * with a target waits for it, the next lets the screen settle, and screenshotAtOnce() records and
 * checks.
 */
#include <algorithm>
#include <charconv>

#include "engine/draw/textures.h"
#include "tour/kit/comfort.h"
#include "tour/kit/interruptions.h"
#include "tour/kit/journal.h"
#include "tour/kit/monkey.h"
#include "tour/kit/screen.h"
#include "tour/kit/search.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"

namespace tour {

Node& waitFor(const Target& target) { return waitForMatch(target, "see", whyHidden); }

bool isVisible(const Target& target) {
  return std::ranges::any_of(target.findAll(), [](Node* node) { return whyHidden(*node).empty(); });
}

void waitUntilGone(const Target& target) {
  waitUntil(target.description + " is gone", [&] { return !isVisible(target); }, WAIT_TIMEOUT_SECONDS, target.line);
}

// There is no whyHidden() filter here, so found nodes that are hidden count too, unlike in
// isVisible().
int count(const Target& target) { return static_cast<int>(target.findAll().size()); }

std::string readText(const Target& target) { return allText(waitFor(target)); }

// Takes only the first run of digits: "2/10" gives 2, "14:00" gives 14, and a minus sign before
// the digits is lost. Digits too large for int64_t leave the value at 0.
int64_t readNumber(const Target& target) {
  std::string words = readText(target);
  size_t first = words.find_first_of("0123456789");
  if (first == words.npos) journal::abortScenario(formatText("there is no number in %s: \"%s\"", target.description, words));
  int64_t value = 0;
  std::from_chars(words.data() + first, words.data() + words.size(), value);
  return value;
}

void waitForNotice(const std::string& words, SourceLine line) {
  auto& notices = stage().notices;
  // An empty text would be found in every notice, so words that are nothing but markup are made to
  // match none.
  auto hasWords = [plain = withoutMarkup(words)](auto& notice) { return !plain.empty() && notice.find(plain) != notice.npos; };
  journal::logStep("be told \"" + words + "\"", line);
  if (stage().runUntil([&] { return std::ranges::any_of(notices, hasWords); }, WAIT_TIMEOUT_SECONDS)) return;
  std::string others;
  for (auto& notice : notices) others += " \"" + notice + "\"";
  journal::abortScenario(formatText("no notice said \"%s\"; since the last touch came:%s", words, others.empty() ? " none" : others));
}

void screenshot(const std::string& name, const Target& target) {
  waitFor(target);
  screenshot(name);
}

// Waits until all pictures are loaded, for at most two seconds. After a login, those of the town's figures come first.
static void waitForPictures() {
  constexpr int MAX_GAP_FRAMES = 4;  // if no picture arrives for so long, all are loaded
  // `before` starts at -1, which no count equals, so at least one gap of frames is run.
  for (int before = -1, waited = 0; before != textures().count() && waited < 2 * Stage::FRAMES_PER_SECOND; waited += MAX_GAP_FRAMES) {
    before = textures().count();
    stage().runFrames(MAX_GAP_FRAMES);
  }
}

void screenshot(const std::string& name) {
  stage().runFrames(Stage::FRAMES_PER_SECOND / 2);
  waitForPictures();
  screenshotAtOnce(name);
}

void screenshotAtOnce(const std::string& name) {
  journal::logStep("screenshot " + name);
  auto picture = journal::recordScreenshot(name, stage().takeFrameCosts());
  if (std::string complaints = illegibleTexts(); !complaints.empty()) journal::reportFault("in the screenshot " + name + ": " + complaints);
  if (stage().options.takesPictures) checkComfort(name, picture);
  testInterruptions();
  if (stage().options.monkeySteps > 0 && isOnMap()) runMonkeyTest(stage().options.monkeySteps);
}

void expect(const std::function<bool()>& holds, const std::function<std::string()>& describeExpectation, SourceLine line) {
  journal::logStep("expect", line);
  // The condition gets two seconds to come true, because the client may still be handling the last
  // touch.
  if (!stage().runUntil(holds, 2)) journal::reportFaultWithPicture("expected " + describeExpectation());
}

void waitUntil(const std::string& condition, const std::function<bool()>& isReached, double seconds, SourceLine line) {
  journal::logStep("wait until " + condition, line);
  if (!stage().runUntil(isReached, seconds)) journal::abortScenario(formatText("waited %s s in vain until %s", seconds, condition));
}

}  // namespace tour
