/*
 * Supplies the field values for hostile messages, one call per field in the order of the message.
 * A message starts with begin(), which sets a real sample to read along with and the share of
 * wrong values. Each field then takes its value from the sample, or an extreme or plausible one
 * instead, and is noted in sentValues_ for the log. Numbers seen in samples and ids on the map are
 * remembered across messages, so later ones can refer to things that exist.
 */
#include "tour/kit/value_fuzzer.h"

#include <algorithm>

#include "data/model/goods/goods_info_list.h"
#include "data/static/table/template_list.h"
#include "engine/base/find.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "world/objects/scene_info.h"

namespace tour {

ValueFuzzer::ValueFuzzer(RandomSource& random) : random_(random) {
  for (auto& [id, table] : BaseTable::all()) {
    std::vector<int64_t> keys;
    for (auto& [key, row] : BaseTable::find(id)->rowsByKey()) keys.push_back(key);
    // Tables without rows are left out, so that randomKey can draw from whichever table it picks.
    if (!keys.empty()) tableKeys_.push_back(std::move(keys));
  }
}

void ValueFuzzer::begin(std::string sample, std::initializer_list<int> percentChoices) {
  sample_ = std::move(sample);
  // Reads from the member, because the parameter has been moved from.
  sampleReader_ = ByteReader(sample_);
  wrongPercent_ = random_.oneOf(percentChoices);
  sentValues_.clear();
}

void ValueFuzzer::rememberNumber(int64_t number) {
  constexpr size_t MAX_NUMBERS = 80;
  // Numbers from -9 to 9 are rarely ids and are not kept. The cast to double comes first because
  // the absolute value of the lowest int64_t does not fit into one.
  if (std::abs(static_cast<double>(number)) < 10 || contains(recentNumbers_, number)) return;
  // The list is full at 80, and the oldest number makes room.
  if (recentNumbers_.size() == MAX_NUMBERS) recentNumbers_.erase(recentNumbers_.begin());
  recentNumbers_.push_back(number);
}

// Takes one random id of each kind per call, so a crowded map does not push out all other numbers.
void ValueFuzzer::collectIdsOnMap() {
  auto rememberOneId = [this](auto& records) {
    if (!records.empty()) rememberNumber(random_.oneOf(records).first);
  };
  rememberOneId(sceneInfo().scenePlayerList.records());
  rememberOneId(sceneInfo().sceneMonsterList.records());
  rememberOneId(sceneInfo().sceneDropList.records());
  rememberOneId(sceneInfo().sceneCollectList.records());
  if (auto& goods = models::goodsInfoList->getGoodsList(); !goods.empty()) rememberNumber(random_.oneOf(goods).second->goodsId);
}

std::optional<int64_t> ValueFuzzer::readSample(size_t width) {
  int64_t value = 0;
  switch (width) {
    case 1: value = sampleReader_.byte(); break;
    case 2: value = sampleReader_.int16(); break;
    case 4: value = sampleReader_.int32(); break;
    default: value = sampleReader_.number();
  }
  // Once the sample has run out, callers get nullopt and make up a value.
  return sampleReader_.hasFailed() ? std::nullopt : std::optional(value);
}

int64_t ValueFuzzer::extremeNumber(size_t width) {
  // The shift gives the highest signed number of the width: 127 for 1 byte, 32767 for 2. -highest
  // - 1 is then the lowest, -128 for 1 byte. Repeated entries in the list are drawn more often.
  int64_t highest = INT64_MAX >> (64 - 8 * width);
  return random_.oneOf<int64_t>({highest, highest, -highest - 1, highest - 1, -1, -2, 0, random_.between(0, highest - 1)});
}

int64_t ValueFuzzer::randomKey() {
  // Picks the table first and the key second, so a small table is drawn as often as a large one.
  auto& keys = tableKeys_[random_.between(0, std::ssize(tableKeys_) - 1)];
  return random_.oneOf(keys);
}

int64_t ValueFuzzer::plausibleNumber(size_t width) {
  // Single bytes are always small, and so are 15% of the 8-byte numbers and 35% of the others:
  // mostly 0 to 3, sometimes up to 12.
  if (width == 1 || random_.percent(width == 8 ? 15 : 35)) return random_.between(0, random_.percent(70) ? 3 : 12);
  int64_t recent = recentNumbers_.empty() ? 1 : random_.oneOf(recentNumbers_);
  // Up to 100 seconds or 100 hours before or after the present.
  int64_t now = stage().unixMs() + random_.between(-100, 100) * random_.oneOf({1000, 3'600'000});
  if (width == 8) return random_.oneOf({heroId(), heroId(), recent, recent, recent, now});
  Point hero = selfOnMap() ? selfOnMap()->getPosition() : Point{};
  int64_t coordinate = static_cast<int64_t>(random_.percent(50) ? hero.x : hero.y) + random_.between(-200, 200);
  if (width == 2) return random_.oneOf({coordinate, coordinate, randomKey(), random_.between(0, 200)});
  return random_.oneOf({randomKey(), randomKey(), randomKey(), recent, recent, coordinate, now / 1000, random_.between(0, 200)});
}

int64_t ValueFuzzer::logValue(int64_t value) {
  sentValues_ += " " + std::to_string(value);
  return value;
}

int64_t ValueFuzzer::number(size_t width) {
  auto real = readSample(width);
  if (real) rememberNumber(*real);
  // With a real value at hand, half of the wrong ones are extreme and half plausible. Without one
  // they are all extreme, since the line below already gives plausible ones.
  if (random_.percent(wrongPercent_)) return logValue(random_.percent(real ? 50 : 100) ? extremeNumber(width) : plausibleNumber(width));
  return logValue(real ? *real : plausibleNumber(width));
}

int64_t ValueFuzzer::count(size_t width) {
  auto real = readSample(width);
  // Counts are changed half as often as numbers, because the fields after a wrong count may no
  // longer line up with the sample. A wrongPercent_ of 1 halves to 0.
  if (real && !random_.percent(wrongPercent_ / 2)) return logValue(*real);
  return logValue(random_.percent(5) ? random_.oneOf({-1, 12, 40}) : random_.between(0, 3));
}

std::string ValueFuzzer::randomText() {
  switch (random_.between(0, 5)) {
    case 0: return HERO;
    case 1: return std::to_string(random_.percent(50) ? randomKey() : extremeNumber(8));
    case 2: return formatText("%s,%s|%s,%s", randomKey(), extremeNumber(4), randomKey(), random_.between(0, 9));
    case 3:
      return formatText("[0xff0000]看#05{%s$%s$0$这个$%s$%s}", random_.between(1, 7), random_.oneOf({103, 1300, 2001, 2002, 2003}),
                        randomKey(), extremeNumber(8));
    case 4:
      return random_.oneOf<std::string>({"", " ", "\n\n", "%s%d%", "[0x", "{7$", "#99#", "../../x", "\xff\xfe", std::string(700, 'W')});
    default: return "青云直上";
  }
}

std::string ValueFuzzer::text(size_t width) {
  // The width chooses between the two text formats of the sample: 2 reads a text, other widths a
  // long text.
  std::string real = width == 2 ? sampleReader_.text() : sampleReader_.longText();
  std::string words = sampleReader_.hasFailed() || random_.percent(wrongPercent_) ? randomText() : real;
  // Only the log is shortened to 40 characters and cleaned of invalid bytes and line breaks. The
  // words themselves are returned unchanged.
  sentValues_ += " \"" + utf8::substring(utf8::replaceInvalid(words), 0, 40) + "\"";
  std::ranges::replace(sentValues_, '\n', ' ');
  return words;
}

}  // namespace tour
