#pragma once
// A screen, or a part of one: builds the named layout and fills its blanks, so that it reads like its description.
//
//   LetterItem::LetterItem(const LetterItemInfo& letter) : View("letterItem") {
//     set("letterTitle", letter.title);
//     show("gift", letter.hasAttachment());
//     picture("icon", paths::getNpcHead(letter.sender));
//     onTap("openBtn", [this, id = letter.id] { ... });
//   }
//
// Nothing given to a view needs taking back: its children, handlers, pictures, listeners and ticks go with it.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/text.h"
#include "engine/scene/widget.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "ui/kit/palette.h"

class ListView;

enum class Click { Sound, Silent };

class View : public Layout {
 public:
  explicit View(std::string_view layout);  // as large as the layout
  using Layout::percent;
  using Layout::picture;

  // The text of a label, button or input. Several values stand side by side: set("level", 42, texts("common.btnlabel45")).
  template <class... Values>
  void set(std::string_view name, const Values&... values) {
    setText(name, (TextValue(values).text() + ... + std::string()));
  }
  // Rich text in an area or a scrolling view of the layout, from its top on, as wide as it is.
  void richText(std::string_view name, std::string_view text, Colour colour = palette::ink);
  void show(std::string_view name, bool shown);               // false: neither seen nor touched
  void percent(std::string_view name, float value);           // of a bar
  void frame(std::string_view name, std::string_view frame);  // a picture from a sheet: what the screen itself is made of
  void picture(std::string_view name, std::string_view path,  // a file, loaded in the background: icons, portraits, scenery
               SourceStaticType::Clear policy = SourceStaticType::clearFiveM);

  // A tap plays the click sound unless it says otherwise; small things get a touch area that a thumb can hit.
  void onTap(std::string_view name, std::function<void()> tapped, Click click = Click::Sound);

  // For what depends on the date, the hour or the offers of the day: runs now, and whenever these may have changed.
  void showDaily(std::function<void()> show);

  // The button that closes the screen: Escape presses it too.
  void onClose(std::string_view button, std::function<void()> close, Click click = Click::Sound);
  Widget* closeButton() const { return closeButton_.get(); }

  // Makes a child view at the place that an empty child of the layout marks: auto& page = put<SettingBasicView>("page");
  template <class T, class... Args>
  T& put(std::string_view place, Args&&... args) {
    auto made = make<T>(std::forward<Args>(args)...);
    at<Widget>(place).add(*made);
    return *made;
  }
  // Fills a list anew with a row for each item: fillList<LetterItem>("letters", model.letters()).
  template <class Row, class Items, class... Args>
  void fillList(std::string_view list, const Items& items, Args&&... args) {
    clearRows(list);
    for (const auto& item : items) addRow(list, *make<Row>(item, args...));
  }

 protected:
  Widget& content() { return *content_; }            // the layout's own area
  void coverWindow(Colour behind = Colour::hex(0));  // a full screen: the layout in the middle, nothing below can be touched
  void fillWindow(std::string_view name);            // scenery of a full screen: no window is too long for it

 private:
  void setText(std::string_view name, const std::string& text);
  void clearRows(std::string_view list);
  void addRow(std::string_view list, Widget& row);
  void hourPassed();
  Ref<Widget> content_;
  WeakRef<Widget> closeButton_;
  std::vector<std::function<void()>> daily_;
};
