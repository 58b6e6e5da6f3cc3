#include "data/static/table/table_text.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/split.h"

namespace {

constexpr std::string_view BLANKS = " \t\r";

// Expands the short form for an animation that shows each picture several times: "3*2" becomes "1,1,2,2,3,3".
std::string spelledOut(std::string text) {
  size_t sign = text.find('*');
  auto count = toNumber(text.substr(0, sign)), times = toNumber(sign == text.npos ? "" : text.substr(sign + 1));
  if (!count || !times) return text;
  std::string list;
  for (int64_t number = 1; number <= *count; ++number)
    for (int64_t time = 0; time < *times; ++time) list += (list.empty() ? "" : ",") + std::to_string(number);
  return list;
}

// Splits a line into cells. The entries of a list are split by the same rules.
class Cutter {
 public:
  explicit Cutter(std::string_view text) : text_(text) {}

  std::vector<TableText::Cell> cells() {  // reads up to the end of the line or to a "]"
    std::vector<TableText::Cell> cells;
    while (true) {
      at_ = std::min(text_.find_first_not_of(BLANKS, at_), text_.size());
      if (at_ == text_.size() || text_[at_] == ']') return cells;
      cells.push_back(cell());
    }
  }
  bool whole() const { return whole_ && at_ == text_.size(); }

 private:
  TableText::Cell cell() {
    TableText::Cell cell;
    if (text_[at_] == '"') {
      size_t end = text_.find('"', at_ + 1);
      if (end == text_.npos) {
        whole_ = false;
        end = text_.size();
      }
      cell.text = text_.substr(at_ + 1, end - at_ - 1);
      at_ = std::min(end + 1, text_.size());
    } else if (text_[at_] == '[') {
      while (at_ < text_.size() && text_[at_] == '[') {
        ++at_;
        cell.entries.push_back(cells());
        if (at_ == text_.size()) whole_ = false;
        else ++at_;
      }
    } else {
      size_t end = std::min(text_.find_first_of(" \t\r]", at_), text_.size());
      cell.text = spelledOut(std::string(text_.substr(at_, end - at_)));
      if (cell.text == "-") cell.text.clear();
      at_ = end;
    }
    return cell;
  }

  std::string_view text_;
  size_t at_ = 0;
  bool whole_ = true;
};

}  // namespace

TableText::TableText(std::string file, std::string_view text) : file_(std::move(file)) {
  std::string joined;
  int line = 0, start = 0;
  for (size_t from = 0; from < text.size();) {
    size_t end = std::min(text.find('\n', from), text.size());
    std::string_view part = text.substr(from, end - from);
    from = end + 1;
    ++line;
    if (part.find_first_not_of(BLANKS) == part.npos || part[0] == '#') continue;
    if (!joined.empty() && BLANKS.find(part[0]) != BLANKS.npos) {
      joined += part;
      continue;
    }
    cut(start, joined);
    joined = part;
    start = line;
  }
  cut(start, joined);
  placeColumns();
}

void TableText::addRow(int line, std::vector<Cell> cells) {
  for (Cell& cell : cells) {
    size_t dots = cell.text.find("..");
    if (dots == cell.text.npos) continue;
    auto first = toNumber(cell.text.substr(0, dots)), last = toNumber(cell.text.substr(dots + 2));
    if (!first || !last) continue;
    for (int64_t number = *first; number <= *last; ++number) {
      cell.text = std::to_string(number);
      rows_.push_back({line, cells});
    }
    return;
  }
  rows_.push_back({line, std::move(cells)});
}

void TableText::placeColumns() {
  size_t cell = 0;
  for (Column& column : columns_) {
    if (column.always) continue;
    column.cell = cell++;
    if (heading_.empty()) continue;
    column.cell = static_cast<size_t>(std::ranges::find(heading_, column.name, &Cell::text) - heading_.begin());
    if (column.cell == heading_.size()) error(1, column.name, "is neither in the line with \"::\" nor has it a value");
  }
}

void TableText::cut(int line, std::string_view text) {
  if (text.empty()) return;
  bool rowHeading = text.starts_with("::"), heading = text[0] == ':';
  Cutter cutter(text.substr(rowHeading ? 2 : heading ? 1 : 0));
  std::vector<Cell> cells = cutter.cells();
  if (!cutter.whole()) error(line, "", "a bracket or a quotation mark has no partner");
  if (rowHeading) {
    heading_ = std::move(cells);
    return;
  }
  if (!heading) return addRow(line, std::move(cells));
  for (Cell& cell : cells) {
    size_t sign = cell.text.find('=');
    Column& column = columns_.emplace_back(Column{cell.text.substr(0, sign), {}});
    if (sign == cell.text.npos) continue;
    std::string value = cell.text.substr(sign + 1);
    column.always = Cell{value == "-" ? "" : spelledOut(value), {}};
  }
}

void TableText::compute(const std::function<std::string(const std::string&)>& from) {
  for (Column& column : columns_) {
    if (!column.always || !column.always->text.starts_with('@')) continue;
    std::string source = column.always->text.substr(1);
    if (!std::ranges::count(columns_, source, &Column::name)) error(1, column.name, "there is no column \"" + source + "\"");
    size_t cell = static_cast<size_t>(std::ranges::count(columns_, false, [](auto& each) { return each.always.has_value(); }));
    for (Row& row : rows_) {
      std::string value = from(word(row, source));
      row.cells.resize(std::max(row.cells.size(), cell));
      row.cells.insert(row.cells.begin() + static_cast<std::ptrdiff_t>(cell), Cell{value, {}});
    }
    column.always.reset();
    column.cell = cell;
  }
}

std::string TableText::word(const Row& row, std::string_view name) const {
  auto column = std::ranges::find(columns_, name, &Column::name);
  if (column == columns_.end()) return {};
  if (column->always) return column->always->text;
  return column->cell < row.cells.size() ? row.cells[column->cell].text : "";
}

void TableText::error(int line, std::string_view column, const std::string& what) {
  std::string said = place(line) + ": " + std::string(column) + (column.empty() ? "" : ": ") + what;
  if (!std::ranges::count(errors_, said)) errors_.push_back(said);  // reported once, even if the line makes many rows
}

const TableText::Cell& RowText::next() {
  static const TableText::Cell EMPTY;
  if (inside_) return at_ < cells_->size() ? (*cells_)[at_++] : EMPTY;
  if (at_ == table_.columns_.size()) {
    if (!unnamed_) table_.error(line_, "", "the row has more fields than the table names columns");
    unnamed_ = true;
    return EMPTY;
  }
  auto& column = table_.columns_[at_++];
  column_ = column.name;
  if (column.always) return *column.always;
  if (column.cell < cells_->size()) return (*cells_)[column.cell];
  table_.error(line_, column_, "the cell is missing");
  return EMPTY;
}

void RowText::end() {
  size_t named =
      inside_ ? at_
              : static_cast<size_t>(std::ranges::count(table_.columns_, false, [](auto& column) { return column.always.has_value(); }));
  if (cells_->size() > named) table_.error(line_, inside_ ? column_ : "", "\"" + (*cells_)[named].text + "\" is a cell too many");
  if (!inside_ && at_ < table_.columns_.size()) table_.error(line_, table_.columns_[at_].name, "the row has no such field");
}

void RowText::error(const std::string& what) { table_.error(line_, column_, what); }

int64_t RowText::number(int64_t least, int64_t most) {
  const std::string& text = next().text;
  if (text.empty()) return 0;
  auto value = toNumber(text);
  if (!value || text.find('.') != text.npos) table_.error(line_, column_, "\"" + text + "\" is no whole number");
  else if (*value < least || *value > most)
    table_.error(line_, column_, text + " is not between " + std::to_string(least) + " and " + std::to_string(most));
  else return *value;
  return 0;
}

void RowText::checkList(const TableText::Cell& cell, uint64_t most) {
  if (!cell.text.empty() && cell.text != "0") table_.error(line_, column_, "\"" + cell.text + "\" is no list");
  if (cell.entries.size() > most) table_.error(line_, column_, "the list is too long");
}

std::map<std::string, std::vector<TableText>> readTableTexts(const std::string& folder, std::string_view ending) {
  namespace fs = std::filesystem;
  std::vector<fs::path> files;
  for (auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.path().extension() == ending) files.push_back(entry.path());
  std::ranges::sort(files, {}, [](const fs::path& file) { return std::pair(file.parent_path().filename() != "base", file); });
  std::map<std::string, std::vector<TableText>> tables;
  for (auto& file : files) {
    std::stringstream content;
    content << std::ifstream(file).rdbuf();
    tables[file.stem()].emplace_back(file.lexically_relative(folder), content.str());
  }
  return tables;
}
