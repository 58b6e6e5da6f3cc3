/*
 * Makes up message fields one at a time, in the order in which the caller asks for them. After
 * begin(), each request first reads the matching field of the sample, then the dice decide whether
 * to keep it, replace it with something plausible or go to an extreme. Plausible numbers come from
 * table keys, the hero, the clock and a short memory that lasts across messages.
 */
#include "tour/kit/inventor.h"

#include <algorithm>

#include "data/model/goods/goods_info_list.h"
#include "data/static/table/template_list.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "world/objects/scene_info.h"

namespace tour {

Inventor::Inventor(Dice& dice) : dice_(dice) {
  for (auto& [id, table] : BaseTable::all()) {
    std::vector<int64_t> keys;
    for (auto& [key, row] : BaseTable::find(id)->rowsByKey()) keys.push_back(key);
    // Empty tables are left out, because anyKey() draws from a table without checking that it has
    // keys.
    if (!keys.empty()) keys_.push_back(std::move(keys));
  }
}

void Inventor::begin(std::string sample, std::initializer_list<int> malice) {
  sample_ = std::move(sample);
  // Reads from the member, as the parameter has been moved from by now.
  real_ = ByteReader(sample_);
  malice_ = dice_.oneOf(malice);
  told_.clear();
}

void Inventor::keepInMind(int64_t number) {
  constexpr size_t MOST = 80;
  // Numbers from -9 to 9 are too common to serve as ids. Taking the absolute value as a double
  // avoids the overflow that the lowest int64_t would cause.
  if (std::abs(static_cast<double>(number)) < 10 || std::ranges::find(lately_, number) != lately_.end()) return;
  // The oldest number makes room, so the memory keeps the latest 80 distinct ones.
  if (lately_.size() == MOST) lately_.erase(lately_.begin());
  lately_.push_back(number);
}

void Inventor::lookAround() {
  auto one = [this](auto& records) {
    if (!records.empty()) keepInMind(dice_.oneOf(records).first);
  };
  one(sceneInfo().scenePlayerList.records());
  one(sceneInfo().sceneMonsterList.records());
  one(sceneInfo().sceneDropList.records());
  one(sceneInfo().sceneCollectList.records());
  if (auto& goods = models::goodsInfoList->getGoodsList(); !goods.empty()) keepInMind(dice_.oneOf(goods).second->goodsId);
}

std::optional<int64_t> Inventor::ofSample(size_t width) {
  int64_t value = width == 1 ? real_.byte() : width == 2 ? real_.int16() : width == 4 ? real_.int32() : real_.number();
  return real_.failed() ? std::nullopt : std::optional(value);
}

int64_t Inventor::extreme(size_t width) {
  // The highest signed value of the width: 127 for 1 byte, 32767 for 2, and no shift at all for 8.
  // It stands twice in the list below to be drawn twice as often.
  int64_t most = INT64_MAX >> (64 - 8 * width);
  return dice_.oneOf<int64_t>({most, most, -most - 1, most - 1, -1, -2, 0, dice_.between(0, most - 1)});
}

int64_t Inventor::anyKey() {
  auto& keys = keys_[static_cast<size_t>(dice_.between(0, std::ssize(keys_) - 1))];
  return dice_.oneOf(keys);
}

int64_t Inventor::meaningful(size_t width) {
  // Single bytes are always small, and wider numbers sometimes, as many fields hold a kind, a
  // state or an index.
  if (width == 1 || dice_.percent(width == 8 ? 15 : 35)) return dice_.between(0, dice_.percent(70) ? 3 : 12);
  int64_t recent = lately_.empty() ? 1 : dice_.oneOf(lately_);
  // Up to 100 seconds or 100 hours before or after now, so that countdowns may be running, about
  // to end or long over. Four-byte fields get this in seconds, since milliseconds would not fit.
  int64_t now = stage().unixMs() + dice_.between(-100, 100) * dice_.oneOf({1000, 3'600'000});
  if (width == 8) return dice_.oneOf({heroId(), heroId(), recent, recent, recent, now});
  Point hero = selfOnMap() ? selfOnMap()->getPosition() : Point{};
  int64_t place = static_cast<int64_t>(dice_.percent(50) ? hero.x : hero.y) + dice_.between(-200, 200);
  if (width == 2) return dice_.oneOf({place, place, anyKey(), dice_.between(0, 200)});
  return dice_.oneOf({anyKey(), anyKey(), anyKey(), recent, recent, place, now / 1000, dice_.between(0, 200)});
}

int64_t Inventor::tell(int64_t value) {
  told_ += " " + std::to_string(value);
  return value;
}

// Reads the sample even when the value is then replaced, so that later fields stay in line with
// it. With a sample and a malice of 20, about 80 of 100 numbers are real, 10 extreme and 10
// plausible.
int64_t Inventor::number(size_t width) {
  auto real = ofSample(width);
  if (real) keepInMind(*real);
  if (dice_.percent(malice_)) return tell(dice_.percent(real ? 50 : 100) ? extreme(width) : meaningful(width));
  return tell(real ? *real : meaningful(width));
}

int64_t Inventor::count(size_t width) {
  auto real = ofSample(width);
  // Counts go wrong half as often as numbers, because a changed count shifts the meaning of
  // everything after it in the sample.
  if (real && !dice_.percent(malice_ / 2)) return tell(*real);
  // Mostly 0 to 3, which keeps invented lists short; one in twenty is negative or long.
  return tell(dice_.percent(5) ? dice_.oneOf({-1, 12, 40}) : dice_.between(0, 3));
}

std::string Inventor::anyText() {
  switch (dice_.between(0, 5)) {
    case 0: return HERO;
    case 1: return std::to_string(dice_.percent(50) ? anyKey() : extreme(8));
    case 2: return filled("%s,%s|%s,%s", anyKey(), extreme(4), anyKey(), dice_.between(0, 9));
    case 3:
      return filled("[0xff0000]看#05{%s$%s$0$这个$%s$%s}", dice_.between(1, 7), dice_.oneOf({103, 1300, 2001, 2002, 2003}), anyKey(),
                    extreme(8));
    case 4: return dice_.oneOf<std::string>({"", " ", "\n\n", "%s%d%", "[0x", "{7$", "#99#", "../../x", "\xff\xfe", std::string(700, 'W')});
    default: return "青云直上";
  }
}

std::string Inventor::text(size_t width) {
  std::string real = width == 2 ? real_.text() : real_.longText();
  std::string words = real_.failed() || dice_.percent(malice_) ? anyText() : real;
  // Only the journal's copy is made valid, shortened and put on one line; the caller gets the
  // words unchanged, broken bytes included.
  told_ += " \"" + utf8::part(utf8::valid(words), 0, 40) + "\"";
  std::ranges::replace(told_, '\n', ' ');
  return words;
}

}  // namespace tour
