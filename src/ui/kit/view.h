#pragma once
// A screen or a part of one. It creates the named layout and fills in its children:
//
//   LetterItem::LetterItem(const LetterItemInfo& letter) : View("letterItem") {
//     set("letterTitle", letter.title);
//     show("gift", letter.hasAttachment());
//     showPicture("icon", paths::getNpcHead(letter.sender));
//     onTap("openBtn", [this, id = letter.id] { ... });
//   }
//
// A view needs no clean-up: its children, handlers, pictures, listeners and ticks are removed together with it. Pop-ups, prize wheels and
// automatic requests end with it as well, because their members take the view: ScreenPanelSlot<RankPanel> ranking_{*this};
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/method.h"
#include "engine/base/text.h"
#include "engine/scene/widget.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "ui/kit/palette.h"

class ListView;

enum class Click { Sound, Silent };

class View : public Layout {
 public:
  explicit View(std::string_view layout);  // takes the size of the layout

  // Sets the text of a label, button or input. Several values are joined: set("level", 42, texts(Word::level)).
  template <class... Values>
  void set(std::string_view name, const Values&... values) {
    setText(name, (TextValue(values).text() + ... + std::string()));
  }
  // Shows rich text in an area or scroll view of the layout, starting at its top and wrapped to its width.
  void showRichText(std::string_view name, std::string_view text, Colour colour = palette::ink);
  void show(std::string_view name, bool shown);                   // a hidden child takes no touches either
  void showPercent(std::string_view name, float value);           // fills a progress bar up to this value
  void showFrame(std::string_view name, std::string_view frame);  // shows a picture from a sprite sheet, for parts of the interface itself
  void showPicture(std::string_view name, std::string_view path,  // shows a file loaded in the background, for icons, portraits and scenery
                   SourceStaticType::Clear policy = SourceStaticType::clearFiveM);
  void showArt(std::string_view name, std::string_view file,  // the same for a file of the interface: showArt("bg", "outPic/welcome.png")
               SourceStaticType::Clear policy = SourceStaticType::clearFiveM);
  void showColour(std::string_view name, Colour colour);                       // the colour of a text; other widgets are tinted
  void showGrey(std::string_view name, bool isGrey);                           // draws a picture without its colours
  void showUsable(std::string_view button, bool usable, bool allowed = true);  // see setUsable (controls/usable.h)

  // A tap plays the click sound unless `click` is Silent. Small widgets get a touch area large enough for a thumb.
  void onTap(std::string_view name, std::function<void()> tapped, Click click = Click::Sound);

  // For content that depends on the date, the hour or the day's offers: calls `show` now, and whenever these may have changed.
  void showDaily(std::function<void()> show);

  // Sets the button that closes the screen. The Escape key triggers it, too.
  void onClose(std::string_view button, std::function<void()> close, Click click = Click::Sound);
  Widget* closeButton() const { return closeButton_.get(); }
  void dispose() override;
  template <class Class, class Member>
  void onDispose(void (Class::*end)(), Member* member) {  // ends a member together with the view, unless it is gone by then
    endings_.emplace_back(end, member);
  }

  // Creates a child view inside an empty child of the layout: auto& page = put<SettingBasicView>("page");
  template <class T, class... Args>
  T& put(std::string_view widgetName, Args&&... args) {
    auto made = make<T>(std::forward<Args>(args)...);
    at<Widget>(widgetName).add(*made);
    return *made;
  }
  // Replaces the rows of a list with one for each item: fillList<LetterItem>("letters", model.letters()).
  template <class Row, class Items, class... Args>
  void fillList(std::string_view list, const Items& items, Args&&... args) {
    clearRows(list);
    for (const auto& item : items) addRow(list, *make<Row>(item, args...));
  }

 protected:
  Widget& content() { return *content_; }               // root widget of the layout
  void makeFullScreen(Colour behind = Colour::hex(0));  // makes this a full screen: centres the layout and blocks all touches below
  void scaleBackground(std::string_view name);          // scales a background picture so that it covers a window of any proportions

 private:
  void setText(std::string_view name, const std::string& text);
  void clearRows(std::string_view list);
  void addRow(std::string_view list, Widget& row);
  void runDailyUpdates();
  Ref<Widget> content_;
  WeakRef<Widget> closeButton_;
  std::vector<std::function<void()>> dailyUpdates_;
  std::vector<Method<>> endings_;
};
