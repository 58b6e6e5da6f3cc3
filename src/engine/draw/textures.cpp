/*
 * Keeps pictures in memory and finds them by path or by frame name. A whole picture is decoded at
 * once if the pixel budget of the frame allows it; otherwise its texture starts with the declared
 * size and gets its pixels from a background read or from the first part() that needs them. Sheets
 * cut such pictures into named frames that share one texture, and findOrLoad falls back to single
 * files in the loose folder. Textures are reference counted, so releasing a path just gives up the
 * map's share.
 */
#include "engine/draw/textures.h"

#include <algorithm>
#include <climits>
#include <deque>
#include <map>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/app/app.h"
#include "engine/base/background.h"
#include "engine/base/find.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/draw/decode.h"
#include "engine/draw/texture.h"
#include "engine/services/files.h"

namespace {

constexpr int64_t MAX_PIXELS_DECODED_PER_FRAME = 200 * 200;  // pixels; to decode them takes about a millisecond
constexpr int64_t FADE_IN_MS = 100;

// Unpacked pixels are counted by the constructor and the destructor, packed ones by keepPacked. An
// addition needs a later subtraction of the same amount, or the total drifts.
size_t totalBytes = 0;
bool loadsImmediately = false;
uint32_t nextId() {
  static uint32_t last = 0;
  return ++last;
}
std::vector<TextureKeeper*> textureKeepers;

// Together with std::equal_to<> this lets the maps be searched by a string_view without building a
// std::string.
struct NameHash {
  using is_transparent = void;
  size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
};
using FrameMap = std::unordered_map<std::string, Ref<const Frame>, NameHash, std::equal_to<>>;

FrameMap& wholePictures() {
  static FrameMap map;
  return map;
}

struct NamedFrame {
  Ref<const Frame> frame;
  // Path of the description that added the frame; Frames::remove selects by it.
  std::string sheet;
};
struct Sheets {
  std::unordered_map<std::string, NamedFrame, NameHash, std::equal_to<>> frames;
  std::map<std::string, std::string, std::less<>> pictures;  // path of a sheet's picture, by the path of its description
  FrameMap loose;                                            // loose files by the names under which they were requested
  std::string looseFolder;
  std::deque<std::string> backdrops;  // the names of large loose files, the oldest first
};
Sheets& sheets() {
  static Sheets instance;
  return instance;
}

// Returns false if there is no time left to decode the picture in this frame.
bool reserveDecodingTime(DeclaredSize size) {
  static int64_t frameMs = 0, reservedPixels = 0;
  // Outside a frame the budget starts anew with each call, so there just the size of the single
  // picture counts.
  if (frameMs != timeMs() || !app().isInFrame()) reservedPixels = 0;
  frameMs = timeMs();
  int64_t pixels = int64_t{size.w} * size.h;
  // Two pictures of 200 x 100 fill the 40000 pixels and a third has to wait. One of 201 x 200
  // exceeds even an unused budget, so while drawing it is left to the background.
  if (reservedPixels + pixels > MAX_PIXELS_DECODED_PER_FRAME) return false;
  reservedPixels += pixels;
  return true;
}

// Small loose files stay in memory for good. Of the large ones, only the latest stay, and those that are still shown.
void releaseOldBackdrops(std::string_view name, Size size) {
  constexpr float SMALL = 200 * 200;
  constexpr size_t MAX_BACKDROPS = 4;
  Sheets& loaded = sheets();
  if (size.w * size.h <= SMALL) return;
  // A name requested again moves to the end, so the front is the one whose last request is longest
  // ago.
  std::erase(loaded.backdrops, name);
  loaded.backdrops.emplace_back(name);
  if (loaded.backdrops.size() <= MAX_BACKDROPS) return;
  // The named copy and the whole picture both hold the texture, so both must go. The name is
  // popped last because both calls read it.
  loaded.loose.erase(loaded.backdrops.front());
  textures().release(loaded.looseFolder + loaded.backdrops.front());
  loaded.backdrops.pop_front();
}

Ref<const Frame> addWhole(std::string_view path, Ref<Texture> texture) {
  auto frame = make<Frame>();
  frame->name = path;
  frame->size = {static_cast<float>(texture->w), static_cast<float>(texture->h)};
  frame->cut = {0, 0, frame->size.w, frame->size.h};
  frame->texture = std::move(texture);
  // If the path is already there, emplace changes nothing and the caller gets the existing frame.
  return wholePictures().emplace(path, frame).first->second;
}

// Keeps the slash: "res/a/b.json" gives "res/a/". Without a slash, npos + 1 is 0 and the folder is
// empty.
std::string folderOf(std::string_view path) { return std::string(path.substr(0, path.rfind('/') + 1)); }

Ref<Frame> named(std::string_view name, const Frame& file) {
  auto frame = make<Frame>(file);
  frame->name = name;
  return frame;
}

}  // namespace

Pixels::Pixels(int width, int height)
    : w(width), h(height), data(std::make_unique_for_overwrite<uint32_t[]>(static_cast<size_t>(width) * height)) {}

Texture::Texture(std::string path, int width, int height) : id(nextId()), w(width), h(height), sharp(false), path_(std::move(path)) {}

Texture::Texture(std::string path, std::shared_ptr<const PackedPixels> pixels) : Texture(std::move(path), pixels->w, pixels->h) {
  keepPacked(std::move(pixels));
}

// Members are initialised in the order of their declaration, so w and h must be declared before
// pixels_, whose initialiser moves the pointer away.
Texture::Texture(std::shared_ptr<const Pixels> pixels, bool isSharp)
    : id(nextId()), w(pixels->w), h(pixels->h), sharp(isSharp), pixels_(std::move(pixels)) {
  totalBytes += static_cast<size_t>(w) * h * 4;
}

Texture::~Texture() {
  // Keepers are told while the texture is still whole. Their forget() must not add or remove a
  // keeper, which would change the vector under this loop.
  for (TextureKeeper* keeper : textureKeepers) keeper->forget(*this);
  if (pixels_) totalBytes -= static_cast<size_t>(w) * h * 4;
  keepPacked(nullptr);
}

void Texture::keepPacked(std::shared_ptr<const PackedPixels> pixels) const {
  if (packed_) totalBytes -= packed_->bytes();
  packed_ = std::move(pixels);
  if (packed_) totalBytes += packed_->bytes();
}

// Afterwards packed_ is set and measures exactly w by h. part() relies on that, and frames may
// already have been cut for the declared size.
void Texture::keepPackedOrEmpty(std::shared_ptr<const PackedPixels> read) const {
  if (!read || read->w != w || read->h != h) {  // if the file is broken, changed or gone: an empty picture of the expected size
    logOnce(path_, "no picture: " + path_);
    auto empty = std::make_shared<PackedPixels>(w, h);
    std::vector<uint32_t> strip(static_cast<size_t>(w) * PackedPixels::TILE_H);
    for (int y = 0; y < h; y += PackedPixels::TILE_H) empty->addStrip(strip.data());
    read = empty;
  }
  keepPacked(std::move(read));
}

void Texture::readInBackground() {
  // A time in the far future stands for "not here yet": fadeInOpacity returns 0 until the second
  // function below sets the real one.
  arrivedAtMs_ = INT64_MAX;
  background::run(
      background::Lane::files, reading_, [path = path_] { return files::readAndParse(path, decodePicture); },
      [this](std::shared_ptr<const PackedPixels> read) {
        keepPackedOrEmpty(std::move(read));
        arrivedAtMs_ = timeMs();
      });
}

int Texture::fadeInOpacity() const {
  if (!arrivedAtMs_ || loadsImmediately) return 255;
  if (timeMs() < *arrivedAtMs_) return 0;
  // Opacity is 2 on arrival, 130 after 50 ms and 255 after 99 ms.
  if (timeMs() - FADE_IN_MS < *arrivedAtMs_) return static_cast<int>(255 * (timeMs() - *arrivedAtMs_ + 1) / FADE_IN_MS);
  arrivedAtMs_.reset();
  return 255;
}

void Texture::loadImmediately(bool value) { loadsImmediately = value; }

// Returns a pointer to the top left pixel of the part and the row length in pixels. Packed pixels
// are copied to one buffer shared by the textures, so that pointer holds only until the next call
// for a packed texture.
Texture::Part Texture::part(int x, int y, int width, int height) const {
  if (pixels_) return {pixels_->row(y) + x, w};
  // Reached after dropPixels, for a texture made from its size alone, or while the background read
  // is still going on. The caller then waits for the decoding.
  if (!packed_) keepPackedOrEmpty(files::readAndParse(path_, decodePicture));
  static std::vector<uint32_t> unpacked;  // static, so that the next call reuses its memory
  unpacked.resize(static_cast<size_t>(width) * height);
  packed_->read(x, y, width, height, unpacked.data());
  return {unpacked.data(), width};
}

// Counts drawings in a row at one size: 64 x 64 twice gives 1 and 2, then 32 x 32 gives 1 again.
// It stops at INT_MAX instead of overflowing.
int Texture::countDrawing(int toW, int toH) const {
  if (toW != lastW_ || toH != lastH_) drawings_ = 0;
  lastW_ = toW;
  lastH_ = toH;
  if (drawings_ < INT_MAX) ++drawings_;
  return drawings_;
}

void Texture::dropPixels() const { keepPacked(nullptr); }

size_t Texture::bytesOfAllTextures() { return totalBytes; }

TextureKeeper::TextureKeeper() { textureKeepers.push_back(this); }
TextureKeeper::~TextureKeeper() { std::erase(textureKeepers, this); }

Frame::~Frame() = default;

std::string sheetPicture(std::string_view description, const Json& sheet) {
  std::string image = sheet["image"].asText();
  return image.empty() ? image : folderOf(description) + image;
}

Textures& textures() {
  static Textures instance;
  return instance;
}

Ref<const Frame> Textures::find(std::string_view path) { return valueAt(wholePictures(), path); }

Ref<const Frame> Textures::load(std::string_view path) {
  if (auto loaded = find(path)) return loaded;
  std::string bytes = files::read(path).value_or("");
  DeclaredSize size = declaredSize(bytes);
  bool isDrawing = app().options().drawing;
  // Without a reasonable size no texture can be prepared, so the file is decoded now, whatever the
  // budget. The order of the tests charges the budget just for pictures that are decoded here.
  if (!size.isReasonable() || (isDrawing && reserveDecodingTime(size))) {
    auto decoded = decodePicture(bytes);
    if (!decoded) decoded = files::readAndParse(path, decodePicture);  // if an update broke the file, uses the shipped one
    return addDecoded(path, std::move(decoded));
  }
  // The size is known, so the frame can be placed before its pixels arrive.
  auto texture = make<Texture>(std::string(path), static_cast<int>(size.w), static_cast<int>(size.h));
  if (isDrawing) texture->readInBackground();
  return addWhole(path, std::move(texture));
}

Ref<const Frame> Textures::addDecoded(std::string_view path, std::shared_ptr<const PackedPixels> decoded) {
  // The picture may have been loaded since the decoding began; the first one stays.
  if (auto loaded = find(path)) return loaded;
  if (!decoded) {
    logOnce(path, "no picture: " + std::string(path));
    return {};
  }
  return addWhole(path, make<Texture>(std::string(path), std::move(decoded)));
}

void Textures::release(std::string_view path) {
  auto found = wholePictures().find(path);
  if (found != wholePictures().end()) wholePictures().erase(found);
}

void Textures::releaseAll() { wholePictures().clear(); }

// Includes textures outside the map, such as released pictures that are still shown; count()
// covers the map alone.
size_t Textures::bytes() const { return Texture::bytesOfAllTextures(); }
int Textures::count() const { return static_cast<int>(wholePictures().size()); }

Frames& frames() {
  static Frames instance;
  return instance;
}

bool Frames::add(std::string_view description) {
  return sheets().pictures.contains(description) || add(description, files::readAndParse(description, Json::parse));
}

bool Frames::add(std::string_view description, const Json& sheet) {
  if (sheets().pictures.contains(description)) return true;
  auto picture = sheet ? textures().load(sheetPicture(description, sheet)) : nullptr;
  if (!picture) {
    logOnce(description, "no sheet: " + std::string(description));
    return false;
  }
  sheets().pictures.emplace(description, picture->name);
  Json cuts = sheet["frames"];
  for (const std::string& name : cuts.keys()) {
    // find() loads nothing, so a loose file counts only if it was loaded before the sheet is
    // added.
    if (auto looseFile = textures().find(folderOf(description) + name)) {  // a loose file of the same name replaces this part of the sheet
      sheets().frames.insert_or_assign(name, NamedFrame{named(name, *looseFile), std::string(description)});
      continue;
    }
    Json numbers = cuts[name];
    auto number = [&](int index) {
      return static_cast<float>(std::clamp<double>(numbers[index].asNumber(), -MAX_PICTURE_SIDE, MAX_PICTURE_SIDE));
    };
    auto frame = make<Frame>();
    frame->name = name;
    frame->texture = picture->texture;
    // Parts beyond the edge are cut off: in a picture 100 wide, x 90 with width 20 leaves a width
    // of 10.
    frame->cut = picture->cut.intersection({number(0), number(1), number(2), number(3)});
    // Numbers 10, 20, 30, 40, 5, 6, 50, 60 mean a cut of 30 x 40 at (10, 20), which sits at (5, 6)
    // in a full picture of 50 x 60.
    bool isTrimmed = numbers.count() == 8;
    frame->offset = isTrimmed ? Point{number(4), number(5)} : Point{};
    frame->size = isTrimmed ? Size{number(6), number(7)} : Size{number(2), number(3)};
    if (frame->cut.empty() || frame->size.w <= 0 || frame->size.h <= 0 || (numbers.count() != 4 && !isTrimmed)) {
      logLine("frame " + name + " of " + std::string(description) + " has no place in the picture");
      continue;
    }
    // The sheet added last wins a shared name. Removing it does not bring back the frame of the
    // earlier sheet.
    sheets().frames.insert_or_assign(name, NamedFrame{frame, std::string(description)});
  }
  return true;
}

void Frames::remove(std::string_view description) {
  auto picture = sheets().pictures.find(description);
  if (picture == sheets().pictures.end()) return;
  std::erase_if(sheets().frames, [&](const auto& entry) { return entry.second.sheet == description; });
  textures().release(picture->second);
  // Erased last, because release() reads the path stored in this entry.
  sheets().pictures.erase(picture);
}

// The whole pictures stay in textures(), and the loose folder stays set.
void Frames::removeAll() {
  sheets().frames.clear();
  sheets().pictures.clear();
  sheets().loose.clear();
  sheets().backdrops.clear();
}

Ref<const Frame> Frames::find(std::string_view name) const {
  auto* known = findIn(sheets().frames, name);
  return known ? known->frame : nullptr;
}

Ref<const Frame> Frames::findOrLoad(std::string_view name) {
  if (auto known = find(name)) return known;
  static std::string path;  // static, so that the next call reuses its memory
  path.assign(sheets().looseFolder).append(name);
  Ref<const Frame> file = textures().load(path);
  if (!file || sheets().looseFolder.empty()) return file;
  // Runs for repeated requests too, which keeps a backdrop in use at the end of the queue.
  releaseOldBackdrops(name, file->size);
  auto known = valueAt(sheets().loose, name);
  // After a release or a change of folder, load() yields another texture, and the old copy is
  // replaced below.
  if (known && known->texture == file->texture) return known;
  return sheets().loose.insert_or_assign(std::string(name), named(name, *file)).first->second;
}

void Frames::setLooseFolder(std::string_view folder) { sheets().looseFolder = folder; }
