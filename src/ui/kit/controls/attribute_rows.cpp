/*
 * Keeps up to six property ids in ids_ and fills the numbered parts of the layout from them.
 * showNames() sets the ids and resets the rows, so it has to come before the values, gains or
 * differences, which are looked up by id, whatever their order. Gains and differences share one
 * arrow and one number per row, so the later call replaces the earlier one.
 */
#include "ui/kit/controls/attribute_rows.h"

#include <optional>

#include "core/texts.h"
#include "data/static/hero/property_type.h"
#include "engine/scene/label.h"

std::vector<int> propertyIdsOf(const std::vector<PropertyInfo>& properties) {
  std::vector<int> ids;
  for (auto& property : properties) ids.push_back(property.propertyId);
  return ids;
}

AttributeRows::AttributeRows(std::span<const int> propertyIds) : View("attributeRows") { showNames(propertyIds); }

void AttributeRows::showNames(std::span<const int> propertyIds) {
  ids_.assign(propertyIds.begin(), propertyIds.end());
  // Drops the ids for which there is no row: of eight ids, the first six remain.
  ids_.resize(std::min(ids_.size(), ROWS));
  // Goes through the unused rows as well, so that a shorter list leaves no names, values or arrows
  // of a longer one behind.
  for (size_t row = 0; row < ROWS; ++row) {
    bool used = row < ids_.size();
    set(formatText("proName_label%s", row + 1), used ? PropertyType::getNameByType(ids_[row]) : "");
    set(formatText("info_label%s", row + 1), used ? "0" : "");
    showChange(row, {});
  }
}

void AttributeRows::rename(std::span<const std::string_view> keys) {
  // Stops at the shorter list, so that surplus keys do not put names into unused rows.
  for (size_t row = 0; row < std::min(keys.size(), ids_.size()); ++row) set(formatText("proName_label%s", row + 1), texts(keys[row]));
}

void AttributeRows::showValues(const std::vector<PropertyInfo>& values) {
  for (size_t row = 0; row < ids_.size(); ++row) set(formatText("info_label%s", row + 1), propertyOf(values, ids_[row]));
}

void AttributeRows::showGains(const std::vector<PropertyInfo>& gains) {
  for (size_t row = 0; row < ids_.size(); ++row) {
    double gain = propertyOf(gains, ids_[row]);
    // nullopt hides the arrow and the number of the row.
    showChange(row, gain > 0 ? std::optional(gain) : std::nullopt);
  }
}

void AttributeRows::showDifferences(const std::vector<PropertyInfo>& differences) {
  // Unlike a gain, a difference of 0 stays visible and looks like an increase.
  for (size_t row = 0; row < ids_.size(); ++row) showChange(row, propertyOf(differences, ids_[row]));
}

void AttributeRows::showChange(size_t row, std::optional<double> change) {
  // Rows count from 0, the parts of the layout from 1: row 0 uses up_icon1 and plus_label1.
  auto arrow = formatText("up_icon%s", row + 1), number = formatText("plus_label%s", row + 1);
  show(arrow, change.has_value());
  show(number, change.has_value());
  if (!change) return;
  showFrame(arrow, *change < 0 ? "arrow/ui_arrow3.png" : "arrow/ui_arrow4.png");
  set(number, *change);
  showColour(number, *change < 0 ? palette::vermilion : palette::jade);
}
