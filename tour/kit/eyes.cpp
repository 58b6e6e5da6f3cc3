/*
 * Lets a scenario look at the screen: find and read what is shown, wait for conditions and
 * notices, and record stations. Waiting goes through the stage, which runs the game's frames
 * meanwhile, and failures go to the journal. A station first lets the screen settle and then hands
 * over to glimpse(), which takes the picture and runs the checks.
 */
#include <algorithm>
#include <charconv>

#include "engine/draw/textures.h"
#include "tour/kit/comfort.h"
#include "tour/kit/cuts.h"
#include "tour/kit/journal.h"
#include "tour/kit/screen.h"
#include "tour/kit/search.h"
#include "tour/kit/stage.h"
#include "tour/kit/storm.h"
#include "tour/tour.h"

namespace tour {

Node& see(const Target& target) { return search(target, "see", hindersSight); }

// Answers at once for the present frame, and one unhindered match is enough.
bool sees(const Target& target) {
  return std::ranges::any_of(target.all(), [](Node* node) { return hindersSight(*node).empty(); });
}

void gone(const Target& target) {
  // Also succeeds at once if the target was never there.
  until(target.description + " is gone", [&] { return !sees(target); }, PATIENCE, target.line);
}

int count(const Target& target) { return static_cast<int>(target.all().size()); }

std::string read(const Target& target) { return allText(see(target)); }

int64_t number(const Target& target) {
  std::string words = read(target);
  size_t first = words.find_first_of("0123456789");
  if (first == words.npos) journal::lost(filled("there is no number in %s: \"%s\"", target.description, words));
  int64_t value = 0;
  // Takes the first run of digits only: "12/30" gives 12, "1,200" gives 1, and a minus sign is
  // ignored. A number too large for int64_t leaves 0.
  std::from_chars(words.data() + first, words.data() + words.size(), value);
  return value;
}

void told(const std::string& words, Line line) {
  auto& notices = stage().notices;
  // Words that are empty without their markup match nothing; otherwise find() would accept any
  // notice.
  auto hasWords = [plain = withoutMarkup(words)](auto& notice) { return !plain.empty() && notice.find(plain) != notice.npos; };
  journal::step("be told \"" + words + "\"", line);
  if (stage().wait([&] { return std::ranges::any_of(notices, hasWords); }, PATIENCE)) return;
  std::string others;
  for (auto& notice : notices) others += " \"" + notice + "\"";
  journal::lost(filled("no notice said \"%s\"; since the last touch came:%s", words, others.empty() ? " none" : others));
}

void station(const std::string& name, const Target& target) {
  see(target);
  station(name);
}

// Waits until all pictures are loaded, for at most two seconds. After a login, those of the town's figures come first.
static void awaitPictures() {
  constexpr int LONGEST_GAP = 4;  // frames; if no picture arrives for so long, all are loaded
  // Starting from -1 forces at least one round. It ends when four frames bring no change in the
  // count, or after two seconds' worth of frames.
  for (int before = -1, waited = 0; before != textures().count() && waited < 2 * Stage::RATE; waited += LONGEST_GAP) {
    before = textures().count();
    stage().frames(LONGEST_GAP);
  }
}

void station(const std::string& name) {
  stage().frames(Stage::RATE / 2);
  awaitPictures();
  glimpse(name);
}

void glimpse(const std::string& name) {
  journal::step("station " + name);
  // The picture comes before the checks because checkComfort() measures contrast in its pixels.
  auto picture = journal::station(name, stage().takeCosts());
  if (std::string complaints = illegibleTexts(); !complaints.empty()) journal::fault("at the station " + name + ": " + complaints);
  if (stage().options.pictures) checkComfort(name, picture);
  cutAtStation();
  if (stage().options.stormSteps > 0 && playing()) storm(stage().options.stormSteps);
}

void expect(const std::function<bool()>& holds, const std::function<std::string()>& what, Line line) {
  journal::step("expect", line);
  // what() is called only after the wait has failed, so the message shows the values at that
  // moment.
  if (!stage().wait(holds, 2)) journal::faultWithPicture("expected " + what());
}

void until(const std::string& what, const std::function<bool()>& reached, double seconds, Line line) {
  journal::step("wait until " + what, line);
  if (!stage().wait(reached, seconds)) journal::lost(filled("waited %s s in vain until %s", seconds, what));
}

}  // namespace tour
