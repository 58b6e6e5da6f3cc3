/*
 * Reads lists of family and given names from one text file and joins a random entry of each into a
 * name.
 */
#include "boot/login/random_name.h"

#include "core/paths.h"
#include "core/split.h"
#include "engine/base/bytes.h"
#include "engine/base/chance.h"
#include "engine/services/files.h"

RandomNameInfo::RandomNameInfo() {
  std::string file = files::read(paths::getRandomNamePath()).value_or("");
  auto lists = splitString(ByteReader(file).text(), "#");
  // The padding keeps the indices 1 to 4 valid if the file is missing or has fewer parts.
  lists.resize(5);  // the first list is not used
  auto list = [&](size_t at) { return splitString(lists[at], ","); };
  // The order matters: getRandomName() uses isMale as the index, so the female names come first.
  names_ = {Names{list(1), list(2)}, Names{list(3), list(4)}};
}

std::string RandomNameInfo::getRandomName(bool isMale) const {
  const Names& names = names_[isMale];
  if (names.family.empty() || names.given.empty()) return "";
  return chance::pick(names.family) + chance::pick(names.given);
}
