#pragma once
// The text format of data tables: a line for each row, with cells separated by blanks.
//
//   # Ways from one map to another.
//   :id  map   nextMap  x     y    hidden=0
//   1    1001  1002     2300  400
//
// A line that begins with ":" names the columns, in the order of the row's fields(). Some columns have no cells in the rows:
//   hidden=0            has the same value in all rows
//   fight=@properties   is computed: the combat power of the properties in the column "properties"
// A line that begins with a blank continues the line above.
//
// In a table with many columns, these are only the usual values. A line that begins with "::" then names the columns that have cells, in
// the order of the cells. It can also replace usual values for all rows of the file:
//   ::id  nextMap  x     y    map=1001 hidden=1
// If several folders have rows of a table, the file in base/ has the line with ":" for all of them.
//
// Cells with a special meaning:
//   1..80   makes a row for each of these numbers
//   3*2     the list 1,1,2,2,3,3
//   -       an empty text
//   "a b"   a text that contains a blank
//   [3 103 0 - 100101][3 104 0 - 2001]   a list, with brackets around each entry; values missing at the end of an entry are 0
#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class TableText {
 public:
  struct Cell {
    std::string text;
    std::vector<std::vector<Cell>> entries;  // if the cell is a list
  };
  struct Column {
    std::string name;
    std::optional<Cell> constant;  // the value of all rows, which have no cell for this column
    size_t cellIndex = 0;
  };
  struct Row {
    int line;
    std::vector<Cell> cells;
  };

  // `base` is the table's file in base/, if this is another one.
  TableText(std::string file, std::string_view text, const TableText* base = nullptr);
  template <class Record>
  std::vector<Record> records();  // the rows as fields() reads them, without calling derive()
  // Fills the columns marked with "@". `calculate` gets the text of the source column's cell.
  void computeColumns(const std::function<std::string(const std::string&)>& calculate);
  std::vector<Row>& rows() { return rows_; }
  std::string cellText(const Row& row, std::string_view column) const;  // "" if the row lacks the cell
  const std::string& file() const { return file_; }
  const std::vector<std::string>& errors() const { return errors_; }  // "gate.txt:3: x: "far" is no whole number"
  void error(int line, std::string_view column, const std::string& problem);
  std::string location(int line) const { return file_ + ":" + std::to_string(line); }
  const std::set<std::string>* itemIds = nullptr;  // of all items, if they are known

 private:
  friend class RowText;
  void parseLine(int line, std::string_view text);
  void addRow(int line, std::vector<Cell> cells);
  void resolveColumns();
  size_t cellsPerRow() const;
  std::string file_;
  int headerLine_ = 1;                // the last line that names columns
  std::vector<Column> usualColumns_;  // all columns of the table, as the lines with ":" name them, in this file or in base/
  std::vector<Column> namedColumns_;  // those that this file names for its rows
  std::vector<Column> columns_;       // all columns, as the rows have them
  std::vector<Row> rows_;
  std::vector<std::string> errors_;
};

// Passes the cells of one row to its fields(), just as a ByteReader passes bytes.
class RowText {
 public:
  static constexpr bool reading = true;
  RowText(TableText& table, const TableText::Row& row) : table_(table), line_(row.line), cells_(&row.cells) {}
  void checkEnd();                            // reports cells and columns that fields() has not read
  void error(const std::string& problem);     // reports an error in the column that was just read
  void checkItem(int64_t id, int64_t count);  // reports an item that does not exist, and a count below 1

  RowText& byte(auto& value) { return integer<int8_t>(value); }
  RowText& ubyte(auto& value) { return integer<uint8_t>(value); }
  RowText& int16(auto& value) { return integer<int16_t>(value); }
  RowText& int32(auto& value) { return integer<int32_t>(value); }
  RowText& uint32(auto& value) { return integer<uint32_t>(value); }
  RowText& number(auto& value) { return integer<int64_t>(value); }
  RowText& boolean(bool& value) {
    value = number(0, 1) != 0;
    return *this;
  }
  RowText& text(std::string& value) {
    value = nextCell().text;
    return *this;
  }
  RowText& longText(std::string& value) { return text(value); }
  template <class Record>
  RowText& record(Record& value) {
    value.fields(*this);
    return *this;
  }

  template <class Count, class Item>
  RowText& list(std::vector<Item>& items) {
    return list<Count>(items, [](auto& io, Item& item) { item.fields(io); });
  }
  template <class Count, class Item, class Each>
  RowText& list(std::vector<Item>& items, Each each) {
    const TableText::Cell& cell = nextCell();
    checkList(cell, static_cast<uint64_t>(std::numeric_limits<Count>::max()));
    for (auto& entry : cell.entries) {
      RowText entryText(table_, line_, column_, entry);
      each(entryText, items.emplace_back());
      entryText.checkEnd();
    }
    return *this;
  }

 private:
  RowText(TableText& table, int line, std::string column, const std::vector<TableText::Cell>& cells)
      : table_(table), line_(line), cells_(&cells), column_(std::move(column)), isListEntry_(true) {}
  template <class Integer>
  RowText& integer(auto& value) {
    value = static_cast<std::remove_reference_t<decltype(value)>>(
        number(std::numeric_limits<Integer>::min(), std::numeric_limits<Integer>::max()));
    return *this;
  }
  int64_t number(int64_t min, int64_t max);
  const TableText::Cell& nextCell();
  void checkList(const TableText::Cell& cell, uint64_t maxEntries);

  TableText& table_;
  int line_;
  const std::vector<TableText::Cell>* cells_;
  std::string column_;        // name of the column that was just read
  bool isListEntry_ = false;  // true while reading an entry of a list, whose cells have no column names
  size_t position_ = 0;       // index of the next column; in a list entry, of the next cell
};

template <class Record>
std::vector<Record> TableText::records() {
  std::vector<Record> list;
  for (const Row& row : rows_) {
    RowText io(*this, row);
    list.emplace_back().fields(io);
    io.checkEnd();
  }
  return list;
}

// Reads the files FOLDER/<feature>/<table>.txt and groups them by table. Every feature may add rows to a table; the rows of the folder
// "base" come first.
std::map<std::string, std::vector<TableText>> readTableTexts(const std::string& folder, std::string_view ending = ".txt");
