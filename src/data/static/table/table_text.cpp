/*
 * Turns the text form of data tables into typed rows and collects mistakes as messages while
 * reading on. readTableTexts() builds a TableText for each file; its constructor joins lines, has
 * CellParser cut them into cells and finally settles which column takes which cell. records() then
 * walks each row with a RowText, which hands out cells in the order of columns_. Tables with "@"
 * columns need computeColumns() before that, since nextCell() would otherwise return the mark
 * itself.
 */
#include "data/static/table/table_text.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/split.h"
#include "engine/base/find.h"

namespace {

// Text is split at "\n" only, so a line that ends in "\r\n" keeps its "\r", which must not become
// part of the last cell.
constexpr std::string_view BLANKS = " \t\r";

// Expands the short form for an animation that shows each picture several times: "3*2" becomes "1,1,2,2,3,3".
std::string expandRepeats(std::string text) {
  size_t sign = text.find('*');
  auto count = toNumber(text.substr(0, sign)), times = toNumber(sign == text.npos ? "" : text.substr(sign + 1));
  // Tests whether both sides are numbers, not whether they are zero: "3*0" gives an empty text,
  // while "a*2" stays as it is.
  if (!count || !times) return text;
  std::string list;
  for (int64_t number = 1; number <= *count; ++number)
    for (int64_t time = 0; time < *times; ++time) list += (list.empty() ? "" : ",") + std::to_string(number);
  return list;
}

// Splits a line into cells. The entries of a list are split by the same rules.
class CellParser {
 public:
  explicit CellParser(std::string_view text) : text_(text) {}

  // Calls cell(), which calls it again for lists; both advance position_. The "]" is left for
  // cell() to step over, so one without a "[" stops the outermost call early, and isComplete()
  // notices the text that is left.
  std::vector<TableText::Cell> cells() {  // reads up to the end of the line or to a "]"
    std::vector<TableText::Cell> cells;
    while (true) {
      position_ = std::min(text_.find_first_not_of(BLANKS, position_), text_.size());
      if (position_ == text_.size() || text_[position_] == ']') return cells;
      cells.push_back(cell());
    }
  }
  bool isComplete() const { return isComplete_ && position_ == text_.size(); }

 private:
  TableText::Cell cell() {
    TableText::Cell cell;
    if (text_[position_] == '"') {
      size_t end = text_.find('"', position_ + 1);
      if (end == text_.npos) {
        isComplete_ = false;
        end = text_.size();
      }
      cell.text = text_.substr(position_ + 1, end - position_ - 1);
      position_ = std::min(end + 1, text_.size());
    } else if (text_[position_] == '[') {
      // Entries must touch: "[1][2]" is one cell with two entries, "[1] [2]" is two cells.
      while (position_ < text_.size() && text_[position_] == '[') {
        ++position_;
        cell.entries.push_back(cells());
        if (position_ == text_.size()) isComplete_ = false;
        else ++position_;
      }
    } else {
      size_t end = std::min(text_.find_first_of(" \t\r]", position_), text_.size());
      cell.text = expandRepeats(std::string(text_.substr(position_, end - position_)));
      if (cell.text == "-") cell.text.clear();
      position_ = end;
    }
    return cell;
  }

  std::string_view text_;
  size_t position_ = 0;
  bool isComplete_ = true;
};

TableText::Column parseColumn(const std::string& text) {  // "hidden" or "hidden=0"
  size_t sign = text.find('=');
  if (sign == text.npos) return {text, {}};
  std::string value = text.substr(sign + 1);
  // expandRepeats() has to run again here, because cell() saw "frames=3*2" as a whole, and
  // "frames=3" is no number.
  return {text.substr(0, sign), TableText::Cell{value == "-" ? "" : expandRepeats(value), {}}};
}

// Replacing in place keeps the column's position, which must match the order in which fields()
// reads.
void replaceOrAdd(std::vector<TableText::Column>& columns, const TableText::Column& column) {
  if (auto* known = findBy(columns, column.name, &TableText::Column::name)) *known = column;
  else columns.push_back(column);
}

}  // namespace

TableText::TableText(std::string file, std::string_view text, const TableText* base) : file_(std::move(file)) {
  if (base) usualColumns_ = base->usualColumns_;
  std::string joined;
  int line = 0, start = 0;
  for (size_t from = 0; from < text.size();) {
    size_t end = std::min(text.find('\n', from), text.size());
    std::string_view part = text.substr(from, end - from);
    from = end + 1;
    ++line;
    if (part.find_first_not_of(BLANKS) == part.npos || part[0] == '#') continue;
    if (!joined.empty() && BLANKS.find(part[0]) != BLANKS.npos) {
      // The part still begins with its blank, which separates its first cell from the last one
      // above.
      joined += part;
      continue;
    }
    // The previous line is known to be complete only when a new one begins. The first call passes
    // an empty text, which parseLine() ignores.
    parseLine(start, joined);
    joined = part;
    start = line;
  }
  parseLine(start, joined);
  // Waits for the last line, because the final header applies to all rows, even those above it.
  resolveColumns();
}

void TableText::addRow(int line, std::vector<Cell> cells) {
  for (Cell& cell : cells) {
    size_t dots = cell.text.find("..");
    if (dots == cell.text.npos) continue;
    auto first = toNumber(cell.text.substr(0, dots)), last = toNumber(cell.text.substr(dots + 2));
    if (!first || !last) continue;
    // Each pass overwrites the range in cells and stores a copy with the same line number: "1..3
    // 5" makes the rows "1 5", "2 5" and "3 5", and "3..1" makes none.
    for (int64_t number = *first; number <= *last; ++number) {
      cell.text = std::to_string(number);
      rows_.push_back({line, cells});
    }
    return;
  }
  rows_.push_back({line, std::move(cells)});
}

// Only columns without a constant take a cell index, in the order of the header. With the usual
// columns id, map, x and the line "::id x map=7", id gets cell 0 and x cell 1, while columns_
// stays id, map, x with map fixed to 7.
void TableText::resolveColumns() {
  columns_ = usualColumns_;
  size_t nextCell = 0;
  for (Column& column : namedColumns_) {
    if (!column.constant) column.cellIndex = nextCell++;
    replaceOrAdd(columns_, column);
  }
  for (const Column& column : columns_)
    if (!column.constant && !contains(namedColumns_, column.name, &Column::name))
      error(headerLine_, column.name, "has no usual value, so the rows need a cell for it");
}

void TableText::parseLine(int line, std::string_view text) {
  if (text.empty()) return;
  bool namesCells = text.starts_with("::");
  bool namesColumns = !namesCells && text[0] == ':';
  if (namesCells) text.remove_prefix(2);
  if (namesColumns) text.remove_prefix(1);
  CellParser parser(text);
  std::vector<Cell> cells = parser.cells();
  if (!parser.isComplete()) error(line, "", "a bracket or a quotation mark has no partner");
  if (!namesCells && !namesColumns) return addRow(line, std::move(cells));
  headerLine_ = line;
  // A "::" line starts the list of named columns anew, while ":" lines add to it.
  if (namesCells) namedColumns_.clear();
  for (const Cell& cell : cells) {
    namedColumns_.push_back(parseColumn(cell.text));
    if (namesColumns) replaceOrAdd(usualColumns_, namedColumns_.back());
  }
}

void TableText::computeColumns(const std::function<std::string(const std::string&)>& calculate) {
  for (Column& column : columns_) {
    if (!column.constant || !column.constant->text.starts_with('@')) continue;
    std::string source = column.constant->text.substr(1);
    if (!contains(columns_, source, &Column::name)) error(headerLine_, column.name, "there is no column \"" + source + "\"");
    // Counted before the constant is reset, so this is the index just behind the cells of the
    // known columns. Short rows are padded up to it, and surplus cells move behind the new one,
    // where checkEnd() still finds them.
    size_t cell = cellsPerRow();
    for (Row& row : rows_) {
      std::string value = calculate(cellText(row, source));
      row.cells.resize(std::max(row.cells.size(), cell));
      row.cells.insert(row.cells.begin() + static_cast<std::ptrdiff_t>(cell), Cell{value, {}});
    }
    column.constant.reset();
    column.cellIndex = cell;
  }
}

size_t TableText::cellsPerRow() const {
  return static_cast<size_t>(std::ranges::count(columns_, false, [](auto& column) { return column.constant.has_value(); }));
}

std::string TableText::cellText(const Row& row, std::string_view name) const {
  auto* column = findBy(columns_, name, &Column::name);
  if (!column) return {};
  if (column->constant) return column->constant->text;
  return column->cellIndex < row.cells.size() ? row.cells[column->cellIndex].text : "";
}

void TableText::error(int line, std::string_view column, const std::string& problem) {
  std::string message = location(line) + ": " + std::string(column) + (column.empty() ? "" : ": ") + problem;
  if (!contains(errors_, message)) errors_.push_back(message);  // reported once, even if the line makes many rows
}

const TableText::Cell& RowText::nextCell() {
  static const TableText::Cell EMPTY;
  if (isListEntry_) return position_ < cells_->size() ? (*cells_)[position_++] : EMPTY;
  if (position_ == table_.columns_.size()) {
    table_.error(table_.headerLine_, "", "the table has more columns than this file and that in base/ name");
    return EMPTY;
  }
  auto& column = table_.columns_[position_++];
  // Set before the checks below, so that their messages and a later error() name this column.
  column_ = column.name;
  if (column.constant) return *column.constant;
  if (column.cellIndex < cells_->size()) return (*cells_)[column.cellIndex];
  table_.error(line_, column_, "the cell is missing");
  return EMPTY;
}

void RowText::checkEnd() {
  // In a list entry the limit is the number of cells read so far, in a row the number of columns
  // without a constant.
  size_t named = isListEntry_ ? position_ : table_.cellsPerRow();
  if (cells_->size() > named) table_.error(line_, isListEntry_ ? column_ : "", "\"" + (*cells_)[named].text + "\" is a cell too many");
  if (!isListEntry_ && position_ < table_.columns_.size())
    table_.error(table_.headerLine_, table_.columns_[position_].name, "the table has no such column");
}

void RowText::error(const std::string& problem) { table_.error(line_, column_, problem); }

void RowText::checkItem(int64_t id, int64_t count) {
  if (id == 0) return;  // the cell is empty
  std::string item = std::to_string(id);
  if (table_.itemIds && !table_.itemIds->contains(item)) error("there is no item " + item);
  if (count < 1) error("the count of item " + item + " is " + std::to_string(count));
}

// An empty cell is 0 and skips the range check. Errors give 0 too, so the remaining columns are
// still read and checked: ubyte() passes 0 and 255, so "300" is reported and becomes 0.
int64_t RowText::number(int64_t min, int64_t max) {
  const std::string& text = nextCell().text;
  if (text.empty()) return 0;
  auto value = toNumber(text);
  if (!value || text.find('.') != text.npos) table_.error(line_, column_, "\"" + text + "\" is no whole number");
  else if (*value < min || *value > max)
    table_.error(line_, column_, text + " is not between " + std::to_string(min) + " and " + std::to_string(max));
  else return *value;
  return 0;
}

void RowText::checkList(const TableText::Cell& cell, uint64_t maxEntries) {
  if (!cell.text.empty() && cell.text != "0") table_.error(line_, column_, "\"" + cell.text + "\" is no list");
  if (cell.entries.size() > maxEntries) table_.error(line_, column_, "the list is too long");
}

std::map<std::string, std::vector<TableText>> readTableTexts(const std::string& folder, std::string_view ending) {
  namespace fs = std::filesystem;
  std::vector<fs::path> files;
  for (auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.path().extension() == ending) files.push_back(entry.path());
  auto isBase = [](const fs::path& file) { return file.parent_path().filename() == "base"; };
  // false sorts before true, so files in base/ come first; the path then fixes the order, which
  // directory iterators leave open.
  std::ranges::sort(files, {}, [&](const fs::path& file) { return std::pair(!isBase(file), file); });
  std::map<std::string, std::vector<TableText>> tables;
  for (auto& file : files) {
    std::stringstream content;
    content << std::ifstream(file).rdbuf();
    auto& texts = tables[file.stem()];
    // The constructor copies the usual columns and keeps no pointer to the base, so push_back()
    // may move texts[0] afterwards.
    const TableText* base = !texts.empty() && isBase(texts[0].file()) ? &texts[0] : nullptr;
    texts.push_back(TableText(file.lexically_relative(folder), content.str(), base));
  }
  return tables;
}
