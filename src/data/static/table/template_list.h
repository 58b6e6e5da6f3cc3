#pragma once
// A data table: what the game knows without asking the server. Read once at the first login, constant from then on.
//
//   class GateTemplateList : public TemplateList<GateTemplateInfo, &GateTemplateInfo::templateId> {};
//   if (auto* gate = allTemplates::gateTemplateList->getTemplate(3)) ...
#include <array>
#include <deque>
#include <map>
#include <unordered_map>

#include "data/static/table/table.h"
#include "engine/base/bytes.h"

class BaseTemplateList {
 public:
  virtual ~BaseTemplateList() = default;
  virtual int64_t begin(ByteReader& block) = 0;  // empties the table and tells how many rows follow
  virtual bool parseOne(ByteReader& block) = 0;  // false: the row is cut off, and is left out
  virtual void complete() {}                     // every row is there: the place to sort them
  const auto& rowsByKey() const { return byId_; }

 protected:
  // One kind of index for all tables: maps of every row's own type take the compiler half a minute.
  std::unordered_map<int64_t, const void*> byId_;
};

// What becomes of two rows with one key. A row may say so: `static constexpr auto REPEATED = RepeatedKey::firstCounts;`
enum class RepeatedKey {
  laterCounts,  // the later one is found, both are listed; unless the row says otherwise
  firstCounts,  // the first one is found, both are listed
  replaces,     // the later one takes the place of the first; not for a table with further indexes
};
template <class Row>
constexpr RepeatedKey repeatedKey() {
  if constexpr (requires { Row::REPEATED; }) return Row::REPEATED;
  else return RepeatedKey::laterCounts;
}

// A row names its fields flat, as they lie in the file, and makes lists and the like of them in derive().
template <class Row, auto KEY, class Count = int32_t>
class TemplateList : public BaseTemplateList {
 public:
  using RowType = Row;
  using CountType = Count;

  const Row* getTemplate(int64_t id) const {  // none if the table has no such row
    auto at = byId_.find(id);
    return at == byId_.end() ? nullptr : static_cast<const Row*>(at->second);
  }
  const std::deque<Row>& getTemplates() const { return rows_; }  // in the order of the file
  static std::vector<int64_t> numbersOf(const Row& row) { return {row.*KEY}; }

  int64_t begin(ByteReader& block) override {
    byId_.clear();
    rows_.clear();
    Count count = 0;
    if constexpr (sizeof(Count) == 1) block.ubyte(count);
    else block.int32(count);
    byId_.reserve(std::min<size_t>(count > 0 ? static_cast<size_t>(count) : 0, block.left() / 8));
    return count;
  }

  bool parseOne(ByteReader& block) override {
    Row& row = rows_.emplace_back();
    row.fields(block);
    if (block.failed()) {
      rows_.pop_back();
      return false;
    }
    if constexpr (requires { row.derive(); }) row.derive();
    const void*& known = byId_[row.*KEY];
    if constexpr (repeatedKey<Row>() == RepeatedKey::replaces) {
      if (known) {
        *static_cast<Row*>(const_cast<void*>(known)) = std::move(row);
        rows_.pop_back();
        return true;
      }
    }
    if (!known || repeatedKey<Row>() == RepeatedKey::laterCounts) known = &row;
    added(row);
    return true;
  }

 protected:
  virtual void added(const Row&) {}  // for further indexes

 private:
  std::deque<Row> rows_;  // rows never move: everybody keeps pointers to them
};

// A table whose rows are found by several columns together: getTemplate(category, level).
template <class Row, auto FIRST, auto... MORE>
class TemplateGrid : public TemplateList<Row, FIRST> {
 public:
  const Row* getTemplate(std::integral auto... ids) const {
    static_assert(sizeof...(ids) == 1 + sizeof...(MORE));
    auto at = byKeys_.find({int64_t{ids}...});
    return at == byKeys_.end() ? nullptr : static_cast<const Row*>(at->second);
  }
  static std::vector<int64_t> numbersOf(const Row& row) { return {row.*FIRST, row.*MORE...}; }

 private:
  int64_t begin(ByteReader& block) override {
    byKeys_.clear();
    return TemplateList<Row, FIRST>::begin(block);
  }
  void added(const Row& row) override {
    const void*& known = byKeys_[{row.*FIRST, row.*MORE...}];
    if (!known || repeatedKey<Row>() == RepeatedKey::laterCounts) known = &row;
  }
  std::map<std::array<int64_t, 1 + sizeof...(MORE)>, const void*> byKeys_;
};
