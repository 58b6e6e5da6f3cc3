#pragma once
// Pictures in memory: textures by path, and named frames cut from sheets.
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class Texture;
class PackedPixels;

// A named part of a texture. A trimmed frame keeps its full size, so that the layers of a figure fit together.
struct Frame : RefCounted {
  std::string name;  // its name in the sheet, or the path of the file
  Ref<Texture> texture;
  Rect cut;      // texture pixels from the top left
  Point offset;  // position of `cut` in the untrimmed picture, from the top left
  Size size;     // of the untrimmed picture
  ~Frame() override;
};

// Decodes a picture file: the slow half of loading, which may run on any thread. Returns nullptr if the bytes contain no picture.
std::shared_ptr<const PackedPixels> decodePicture(std::string_view bytes);
class Json;
std::string sheetPicture(std::string_view description, const Json& sheet);  // path of the picture that the sheet names; "" = none

class Textures {
 public:
  Ref<const Frame> load(std::string_view path);  // the whole picture, loaded if needed; nullptr if there is none, which is logged once
  Ref<const Frame> find(std::string_view path);  // nullptr if it is not loaded yet; logs nothing
  // The quick half of loading: keeps a decoded picture under its path. Returns nullptr if `decoded` is nullptr, and logs that once.
  Ref<const Frame> addDecoded(std::string_view path, std::shared_ptr<const PackedPixels> decoded);
  void release(std::string_view path);  // forgets the picture; sprites that show it keep it until they change
  void releaseAll();                    // for use after an update, which may have changed the files
  size_t bytes() const;                 // of all pictures in memory
  int count() const;
};
Textures& textures();

class Frames {
 public:
  bool add(std::string_view description);                     // adds a sheet by the path of its JSON description
  bool add(std::string_view description, const Json& sheet);  // adds a sheet that a background thread has already parsed
  void remove(std::string_view description);
  void removeAll();
  Ref<const Frame> find(std::string_view name) const;  // logs nothing, because figures and effects often lack a frame
  Ref<const Frame> findOrLoad(std::string_view name);  // also looks for a file in the loose folder; logs a missing frame
  void setLooseFolder(std::string_view folder);        // sets the folder of pictures outside the sheets, such as "res/GameUI/"
};
Frames& frames();
