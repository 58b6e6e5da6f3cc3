#pragma once
// Finding entries of lists and maps, and counting along in a loop. The find functions return nullptr if there is no such entry.
#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <iterator>
#include <utility>

// The value for the key, or an empty one: int level = valueAt(levels, skillId);
template <class Map, class Key>
typename Map::mapped_type valueAt(const Map& map, const Key& key) {
  auto at = map.find(key);
  return at == map.end() ? typename Map::mapped_type{} : at->second;
}

// The value for the key: if (auto* box = findIn(boxes, slotNumber)) box->open();
template <class Map, class Key>
auto* findIn(Map& map, const Key& key) {
  auto at = map.find(key);
  return at == map.end() ? nullptr : &at->second;
}

// The first entry with this value: if (auto* member = findBy(members, userId, &GuildMember::userId)) member->level = level;
template <class List, class Value, class Field>
auto* findBy(List& list, const Value& value, Field field) {
  auto at = std::ranges::find(list, value, field);
  return at == std::ranges::end(list) ? nullptr : &*at;
}

// The same for lists of Refs or pointers, returns an empty one if there is none: auto title = firstWith(titles, id,
// &TitleInfo::templateId);
template <class List, class Value, class Field>
typename List::value_type firstWith(const List& list, const Value& value, Field field) {
  auto at = std::ranges::find(list, value, field);
  return at == std::ranges::end(list) ? typename List::value_type{} : *at;
}

// The nth entry, counted from 1: if (auto* row = findNth(rows, level)) show(*row);
template <class List>
auto* findNth(List& list, int64_t number) {
  return number >= 1 && number <= std::ssize(list) ? &list[static_cast<size_t>(number) - 1] : nullptr;
}

// contains(friendIds, userId), contains(friends, userId, &Friend::userId)
template <class List, class Value, class Field = std::identity>
bool contains(const List& list, const Value& value, Field field = {}) {
  return std::ranges::find(list, value, field) != std::ranges::end(list);
}

template <class List>
struct Numbered {
  struct Iterator {
    int number;
    decltype(std::begin(std::declval<List&>())) at;
    auto operator*() const { return std::pair<int, decltype(*at)>(number, *at); }
    void operator++() {
      ++number;
      ++at;
    }
    bool operator!=(const Iterator& other) const { return at != other.at; }
  };
  List& list;
  Iterator begin() const { return {1, std::begin(list)}; }
  Iterator end() const { return {0, std::end(list)}; }
};
// Counts the entries from 1: for (auto [number, box] : numbered(boxes)) box->selected(number == chosen);
template <class List>
Numbered<List> numbered(List& list) {
  return {list};
}
