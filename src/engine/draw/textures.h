#pragma once
// Pictures in memory: textures by path, and named frames cut from sheets.
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class Texture;  // texture.h knows what is inside
class PackedPixels;

// A named part of a texture. A trimmed frame keeps its full size, so that layers of one figure fit.
struct Frame : RefCounted {
  std::string name;  // the sheet's name for it, or the file's path
  Ref<Texture> texture;
  Rect cut;      // texture pixels from the top left
  Point offset;  // of the cut from the left and top of the full picture
  Size size;     // the full, untrimmed picture
  ~Frame() override;
};

// For the loader: the slow half of loading, on any thread. None = no picture in these bytes.
std::shared_ptr<const PackedPixels> decodePicture(std::string_view bytes);
class Json;
std::string sheetPicture(std::string_view description, const Json& sheet);  // the path of the picture that it names; "" = none

class Textures {
 public:
  Ref<const Frame> file(std::string_view path);  // the whole picture; read on the spot if need be; none = logged once
  Ref<const Frame> find(std::string_view path);  // only what is loaded; silent
  Ref<const Frame> adopt(std::string_view path,
                         std::shared_ptr<const PackedPixels> decoded);  // the quick half; none in, none out, logged once
  void release(std::string_view path);                                  // sprites that show it keep it until they change
  void releaseAll();                                                    // after an update: their files may be others now
  size_t bytes() const;                                                 // of all pictures in memory
  int count() const;
};
Textures& textures();

class Frames {
 public:
  bool add(std::string_view description);                     // the path of a sheet's JSON description
  bool add(std::string_view description, const Json& sheet);  // one that a worker has parsed
  void remove(std::string_view description);
  void removeAll();
  Ref<const Frame> find(std::string_view name) const;  // silent: for figures and effects a missing frame is normal
  Ref<const Frame> frame(std::string_view name);       // logs; a name in no sheet is looked for as a loose file in the UI folder
  void looseFolder(std::string_view folder);           // where those loose files lie, such as "res/GameUI/"
};
Frames& frames();
