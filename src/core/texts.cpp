/*
 * Looks up the player's texts by key and builds rank and amount texts from them. The first lookup
 * reads the language pack into a map, and findText() logs a missing key, for which the callers
 * return an empty string. Descriptions have a map of their own, also filled on first use.
 * readTexts() and readDescriptions() replace their map as a whole, and after clearTexts() the next
 * lookup reads the files again.
 */
#include "core/texts.h"

#include <functional>
#include <map>
#include <optional>

#include "core/paths.h"
#include "core/words.h"
#include "engine/app/app.h"
#include "engine/base/bytes.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/services/files.h"

namespace {
using Map = std::map<std::string, std::string, std::less<>>;
std::optional<Map> pack, descriptionList;  // empty until first used

std::string_view trimmed(std::string_view text) {
  while (!text.empty() && (text.front() == ' ' || text.front() == '\t')) text.remove_prefix(1);
  while (!text.empty() && (text.back() == ' ' || text.back() == '\t')) text.remove_suffix(1);
  return text;
}

std::string withLineBreaks(std::string_view text) {
  std::string out;
  constexpr std::string_view MARK = "\\n";
  for (size_t at = text.find(MARK); at != text.npos; at = text.find(MARK)) {
    out.append(text.substr(0, at));
    out += '\n';
    text.remove_prefix(at + MARK.size());
  }
  return out.append(text);
}

// An updated language pack may be truncated without a way to notice it, so missing texts are taken from the shipped pack.
void readPack() {
  std::string path = paths::getLanguagePath();
  std::string fullPath = files::diskPath(path);
  readTexts(files::readFromDisk(fullPath).value_or(""));
  // The added slash keeps a folder such as "up" from matching a path in "up2".
  if (files::updateFolder().empty() || !fullPath.starts_with(files::updateFolder() + "/")) return;
  // readTexts() replaces `pack`, so the updated texts are set aside first. merge() adds only keys
  // that are not there yet, so an updated text wins over the shipped one.
  Map updated = std::move(*pack);
  readTexts(files::readFromDisk(app().options().dataFolder + "/" + path).value_or(""));
  updated.merge(*pack);
  pack = std::move(updated);
}

const std::string* findText(std::string_view key) {
  if (!pack) readPack();
  if (auto* text = findIn(*pack, key)) return text;
  logOnce(formatText("text %s", key), formatText("-------------语言包中未找到%s对应的配置信息---------------------", key));
  return nullptr;
}
}  // namespace

std::string texts(std::string_view key) {
  const std::string* text = findText(key);
  return text ? *text : "";
}

std::string fillText(std::string_view key, const std::vector<TextValue>& values) {
  const std::string* text = findText(key);
  return text ? fillPlaceholders(*text, values) : "";
}

std::string numeral(int number) {
  static constexpr const char* NUMERALS[] = {"一", "二", "三",   "四",   "五",   "六",   "七",  "八",
                                             "九", "十", "十一", "十二", "十三", "十四", "十五"};
  auto* known = findNth(NUMERALS, number);
  return known ? *known : std::to_string(number);
}

std::string stageText(int stage) {
  if (stage < 1) return "";
  // Stage 6 gives rank (6 - 1) / 3 + 1 = 2 and star (6 - 1) % 3 + 1 = 3.
  return numeral((stage - 1) / 3 + 1) + texts(Word::stage) + std::to_string((stage - 1) % 3 + 1) + texts(Word::star);
}

std::string amountText(int64_t amount, size_t decimals, Shorten when) {
  constexpr int64_t UNIT = 10000;
  bool isShort = when == Shorten::aboveTenThousand ? amount <= UNIT : amount < UNIT;
  if (when == Shorten::never || (when != Shorten::always && isShort)) return std::to_string(amount);
  // Adding UNIT keeps leading zeros: for 120500 the rest 500 becomes "10500", and without its
  // first digit "0500". Four decimals then give "12.05万", and one decimal gives "12万".
  std::string fraction = std::to_string(UNIT + amount % UNIT).substr(1, decimals);
  // If all digits are zeros, the search returns npos, and npos + 1 is 0, so the whole fraction is
  // erased.
  fraction.erase(fraction.find_last_not_of('0') + 1);
  return std::to_string(amount / UNIT) + (fraction.empty() ? "" : "." + fraction) + texts(Word::tenThousand);
}

std::string descriptions(std::string_view id) {
  if (!descriptionList)
    files::readAndParse(paths::getDescriptPath(), [](std::string_view file) {
      readDescriptions(file);
      return !descriptionList->empty();
    });
  return valueAt(*descriptionList, id);
}

// Only the first "=" splits a line, so a text may contain more of them, and spaces around the text
// stay. If a key occurs twice, the last text counts.
void readTexts(std::string_view file) {
  pack.emplace();
  std::string text = utf8::replaceInvalid(std::string(file));
  std::string_view unread = text;
  if (unread.starts_with("\xEF\xBB\xBF")) unread.remove_prefix(3);
  for (int number = 1; !unread.empty(); ++number) {
    size_t end = unread.find('\n');
    std::string_view line = unread.substr(0, end);
    unread.remove_prefix(end == unread.npos ? unread.size() : end + 1);
    if (line.ends_with('\r')) line.remove_suffix(1);
    if (trimmed(line).empty()) continue;
    size_t equals = line.find('=');
    std::string_view key = equals == line.npos ? "" : trimmed(line.substr(0, equals));
    if (key.empty()) logLine(formatText("%s, line %s: no \"key=text\"", paths::getLanguagePath(), number));
    else (*pack)[std::string(key)] = withLineBreaks(line.substr(equals + 1));
  }
}

void readDescriptions(std::string_view file) {
  // Set before parsing, so that a damaged file leaves an empty list and descriptions() does not
  // read it again on every call.
  descriptionList.emplace();
  ByteReader in(file);
  DescriptionFile list;
  list.fields(in);
  if (in.hasFailed()) return logLine(formatText("%s is missing or cut off", paths::getDescriptPath()));
  for (auto& entry : list.entries) (*descriptionList)[entry.id] = std::move(entry.text);
}

void clearTexts() {
  pack.reset();
  descriptionList.reset();
}
