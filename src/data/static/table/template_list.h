#pragma once
// A data table: facts that the client knows without asking the server. It is read once, at the first login, and never changes afterwards.
//
//   class GateTemplateList : public TemplateList<GateTemplateInfo, &GateTemplateInfo::templateId> {};
//   if (auto* gate = allTemplates::gateTemplateList->getTemplate(3)) ...
#include <algorithm>
#include <array>
#include <deque>
#include <map>
#include <unordered_map>
#include <vector>

#include "data/static/table/table.h"
#include "engine/base/bytes.h"
#include "engine/base/find.h"

class BaseTemplateList {
 public:
  virtual ~BaseTemplateList() = default;
  virtual int64_t beginTable(ByteReader& block) = 0;  // empties the table and returns how many rows follow
  virtual bool parseOne(ByteReader& block) = 0;       // returns false for a truncated row, which is left out
  virtual void complete() {}                          // called after the last row; for example sorts the rows
  const auto& rowsByKey() const { return byId_; }

 protected:
  // All tables share this type of index. A map type for each type of row would add half a minute to the compilation.
  std::unordered_map<int64_t, const void*> byId_;
};

// What happens if two rows have the same key. A row type can choose: `static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;`
enum class DuplicateKey {
  useLast,    // the default: getTemplate() finds the later row, getTemplates() lists both
  useFirst,   // getTemplate() finds the first row, getTemplates() lists both
  overwrite,  // the later row overwrites the first; not for tables with further indexes
};
template <class Row>
constexpr DuplicateKey onDuplicateKey() {
  if constexpr (requires { Row::ON_DUPLICATE_KEY; }) return Row::ON_DUPLICATE_KEY;
  else return DuplicateKey::useLast;
}

// A row's fields() names the columns in the order of the file. An optional derive() computes further members from them.
template <class Row, auto KEY, class Count = int32_t>
class TemplateList : public BaseTemplateList {
 public:
  using RowType = Row;
  using CountType = Count;

  const Row* getTemplate(int64_t id) const {  // nullptr if the table has no such row
    return static_cast<const Row*>(valueAt(byId_, id));
  }
  const std::deque<Row>& getTemplates() const { return rows_; }  // in the order of the file
  // The rows with this value, in the order of the file: rowsWith(mapId, &GateTemplateInfo::mapId)
  std::vector<const Row*> rowsWith(const auto& value, auto column) const {
    std::vector<const Row*> found;
    for (auto& row : rows_)
      if (row.*column == value) found.push_back(&row);
    return found;
  }
  // All rows, sorted by this column.
  std::vector<const Row*> rowsSortedBy(auto column) const {
    std::vector<const Row*> sorted;
    for (auto& row : rows_) sorted.push_back(&row);
    std::ranges::stable_sort(sorted, {}, column);
    return sorted;
  }
  int highestKey() const { return rows_.empty() ? 0 : std::ranges::max(rows_, {}, KEY).*KEY; }
  static std::vector<int64_t> keysOf(const Row& row) { return {static_cast<int64_t>(row.*KEY)}; }

  int64_t beginTable(ByteReader& block) override {
    byId_.clear();
    rows_.clear();
    Count count = 0;
    if constexpr (sizeof(Count) == 1) block.ubyte(count);
    else block.int32(count);
    byId_.reserve(std::min<size_t>(count > 0 ? static_cast<size_t>(count) : 0, block.bytesLeft() / 8));
    return count;
  }

  bool parseOne(ByteReader& block) override {
    Row& row = rows_.emplace_back();
    row.fields(block);
    if (block.hasFailed()) {
      rows_.pop_back();
      return false;
    }
    if constexpr (requires { row.derive(); }) row.derive();
    const void*& indexed = byId_[static_cast<int64_t>(row.*KEY)];
    if constexpr (onDuplicateKey<Row>() == DuplicateKey::overwrite) {
      if (indexed) {
        *static_cast<Row*>(const_cast<void*>(indexed)) = std::move(row);
        rows_.pop_back();
        return true;
      }
    }
    if (!indexed || onDuplicateKey<Row>() == DuplicateKey::useLast) indexed = &row;
    indexRow(row);
    return true;
  }

 protected:
  virtual void indexRow(const Row&) {}  // adds a new row to further indexes

 private:
  std::deque<Row> rows_;  // a deque, because rows must never move: other code keeps pointers to them
};

// A table whose rows are looked up by several columns together: getTemplate(category, level).
template <class Row, auto FIRST, auto... MORE>
class TemplateGrid : public TemplateList<Row, FIRST> {
 public:
  const Row* getTemplate(auto... ids) const {
    static_assert(sizeof...(ids) == 1 + sizeof...(MORE));
    return static_cast<const Row*>(valueAt(byKeys_, Keys{static_cast<int64_t>(ids)...}));
  }
  static std::vector<int64_t> keysOf(const Row& row) { return {static_cast<int64_t>(row.*FIRST), static_cast<int64_t>(row.*MORE)...}; }

 private:
  using Keys = std::array<int64_t, 1 + sizeof...(MORE)>;
  int64_t beginTable(ByteReader& block) override {
    byKeys_.clear();
    return TemplateList<Row, FIRST>::beginTable(block);
  }
  void indexRow(const Row& row) override {
    const void*& indexed = byKeys_[{static_cast<int64_t>(row.*FIRST), static_cast<int64_t>(row.*MORE)...}];
    if (!indexed || onDuplicateKey<Row>() == DuplicateKey::useLast) indexed = &row;
  }
  std::map<Keys, const void*> byKeys_;
};
