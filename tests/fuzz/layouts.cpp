// Reads broken layout files. Whatever they contain, the result must be a widget that can be added, drawn and touched.
#include "engine/scene/layouts.h"

#include <gtest/gtest.h>

#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "tests/fuzz/fuzz.h"

// The samples name many kinds of widgets with their special properties, so that changes reach the
// code of each kind. The last one has a height of 1e9, far beyond any screen.
static Fuzz screens(
    "layouts",
    {R"({"size":[470,300],"colour":"#10203040","clip":true,"children":[
  {"kind":"image","name":"a","frame":"a.png","slice":[30,39,1,1],"at":[235,150],"size":[470,300],"scale":[-1,2],"touch":true},
  {"kind":"rim","text":"确定","font":22,"align":"centre","box":[200,0]},{"kind":"atlas","cells":["a.png",10,12],"text":"12"}]})",
     R"({"kind":"grid","columns":2,"gap":[5,1],"pad":3,"align":"right","children":[{"kind":"button","size":[9,9],"text":"a"},
  {"kind":"check","frame":"a","on":"b"},{"kind":"bar","file":"c","rotation":30},{"kind":"sprite","anchor":[1,0.5],"opacity":100}]})",
     R"({"kind":"row","children":[{"kind":"edit","size":[100,30],"max":5,"font":9,"hint":"a","password":true,"board":true,"text":"甲"},
  {"kind":"list","size":[50,50],"gap":5,"direction":"horizontal","children":[{"size":[9,9]},{"kind":"label","text":"a b\nc"}]},
  {"kind":"scroll","size":[50,50],"inner":[90,90]},{"kind":"pages","size":[50,50],"children":[{},{}]}]})",
     R"({"kind":"button","size":[9,1e9],"text":"a"})"},
    [](std::string_view bytes) {
      // Static, so the app starts with the first input only, and later inputs reuse it and its
      // result.
      static bool started = app().start({.headless = true, .drawing = false});
      ASSERT_TRUE(started);
      // Refusing the input is a good result; only a layout that was accepted has to work.
      if (!layouts().parse("fuzz", bytes)) return;
      auto scene = make<Scene>();
      scene->add(*layouts().make("fuzz"));
      app().showScene(*scene);
      // Drawing is switched off, so the bounds are asked for directly, and so is the widget under
      // a finger.
      scene->drawnBounds();
      finger.widgetAt({20, 20});
      app().runFrames(1);
    });
