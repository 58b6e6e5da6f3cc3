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
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/draw/decode.h"
#include "engine/draw/texture.h"
#include "engine/services/files.h"

namespace {

constexpr int64_t DECODED_IN_A_FRAME = 200 * 200;  // pixels; to decode them takes about a millisecond
constexpr int64_t FADE_IN_MS = 100;

size_t bytesOfAll = 0;
bool nothingMayBeLate = false;
uint32_t nextId() {
  static uint32_t last = 0;
  return ++last;
}
std::vector<TextureKeeper*> keepers;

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
  static Sheets all;
  return all;
}

// Whether there is still time to decode a picture in this frame. If so, its pixels are counted.
bool frameHasTimeFor(PromisedSize size) {
  static int64_t frame = 0, decoded = 0;
  if (std::exchange(frame, timeMs()) != timeMs() || !app().inFrame()) decoded = 0;
  int64_t pixels = int64_t{size.w} * size.h;
  if (decoded + pixels > DECODED_IN_A_FRAME) return false;
  decoded += pixels;
  return true;
}

// Small loose files stay in memory for good. Of the large ones, only the latest stay, and those that are still shown.
void noteLooseFile(std::string_view name, Size size) {
  constexpr float SMALL = 200 * 200;
  constexpr size_t MOST_BACKDROPS = 4;
  Sheets& all = sheets();
  if (size.w * size.h <= SMALL) return;
  std::erase(all.backdrops, name);
  all.backdrops.emplace_back(name);
  if (all.backdrops.size() <= MOST_BACKDROPS) return;
  all.loose.erase(all.backdrops.front());
  textures().release(all.looseFolder + all.backdrops.front());
  all.backdrops.pop_front();
}

Ref<const Frame> keepWhole(std::string_view path, Ref<Texture> texture) {
  auto frame = make<Frame>();
  frame->name = path;
  frame->size = {static_cast<float>(texture->w), static_cast<float>(texture->h)};
  frame->cut = {0, 0, frame->size.w, frame->size.h};
  frame->texture = std::move(texture);
  return wholePictures().emplace(path, frame).first->second;
}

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
  hold(std::move(pixels));
}

Texture::Texture(std::shared_ptr<const Pixels> pixels, bool isSharp)
    : id(nextId()), w(pixels->w), h(pixels->h), sharp(isSharp), drawn_(std::move(pixels)) {
  bytesOfAll += static_cast<size_t>(w) * h * 4;
}

Texture::~Texture() {
  for (TextureKeeper* keeper : keepers) keeper->forget(*this);
  if (drawn_) bytesOfAll -= static_cast<size_t>(w) * h * 4;
  hold(nullptr);
}

void Texture::hold(std::shared_ptr<const PackedPixels> pixels) const {
  if (packed_) bytesOfAll -= packed_->bytes();
  packed_ = std::move(pixels);
  if (packed_) bytesOfAll += packed_->bytes();
}

void Texture::holdOrEmpty(std::shared_ptr<const PackedPixels> read) const {
  if (!read || read->w != w || read->h != h) {  // if the file is broken, changed or gone: an empty picture of the expected size
    logOnce(path_, "no picture: " + path_);
    auto empty = std::make_shared<PackedPixels>(w, h);
    std::vector<uint32_t> strip(static_cast<size_t>(w) * PackedPixels::TILE_H);
    for (int y = 0; y < h; y += PackedPixels::TILE_H) empty->addStrip(strip.data());
    read = empty;
  }
  hold(std::move(read));
}

void Texture::readInBackground() {
  cameAt_ = INT64_MAX;
  background::run(
      background::Lane::files, reading_, [path = path_] { return files::readSound(path, decodePicture); },
      [this](std::shared_ptr<const PackedPixels> read) {
        holdOrEmpty(std::move(read));
        cameAt_ = timeMs();
      });
}

int Texture::presence() const {
  if (!cameAt_ || nothingMayBeLate) return 255;
  if (timeMs() - FADE_IN_MS >= *cameAt_) return cameAt_.reset(), 255;
  return timeMs() < *cameAt_ ? 0 : static_cast<int>(255 * (timeMs() - *cameAt_ + 1) / FADE_IN_MS);
}

void Texture::waitForLateOnes(bool wait) { nothingMayBeLate = wait; }

Texture::Part Texture::part(int x, int y, int width, int height) const {
  if (drawn_) return {drawn_->row(y) + x, w};
  if (!packed_) holdOrEmpty(files::readSound(path_, decodePicture));
  static std::vector<uint32_t> unpacked;  // static, so that the next call reuses its memory
  unpacked.resize(static_cast<size_t>(width) * height);
  packed_->read(x, y, width, height, unpacked.data());
  return {unpacked.data(), width};
}

int Texture::countDrawing(int toW, int toH) const {
  if (toW != lastW_ || toH != lastH_) lastW_ = toW, lastH_ = toH, drawings_ = 0;
  return drawings_ < INT_MAX ? ++drawings_ : drawings_;
}

void Texture::dropPixels() const { hold(nullptr); }

size_t Texture::allBytes() { return bytesOfAll; }

TextureKeeper::TextureKeeper() { keepers.push_back(this); }
TextureKeeper::~TextureKeeper() { std::erase(keepers, this); }

Frame::~Frame() = default;

std::string sheetPicture(std::string_view description, const Json& sheet) {
  std::string image = sheet["image"].asText();
  return image.empty() ? image : folderOf(description) + image;
}

Textures& textures() {
  static Textures all;
  return all;
}

Ref<const Frame> Textures::find(std::string_view path) {
  auto found = wholePictures().find(path);
  return found == wholePictures().end() ? nullptr : found->second;
}

Ref<const Frame> Textures::file(std::string_view path) {
  if (auto loaded = find(path)) return loaded;
  std::string bytes = files::read(path).value_or("");
  PromisedSize size = promisedSize(bytes);
  bool drawing = app().options().drawing;
  if (!size.sober() || (drawing && frameHasTimeFor(size))) {
    auto decoded = decodePicture(bytes);
    return adopt(path, decoded ? decoded : files::readSound(path, decodePicture));  // if an update broke the file, uses the shipped one
  }
  auto texture = make<Texture>(std::string(path), static_cast<int>(size.w), static_cast<int>(size.h));
  if (drawing) texture->readInBackground();
  return keepWhole(path, std::move(texture));
}

Ref<const Frame> Textures::adopt(std::string_view path, std::shared_ptr<const PackedPixels> decoded) {
  if (auto loaded = find(path)) return loaded;
  if (!decoded) {
    logOnce(path, "no picture: " + std::string(path));
    return {};
  }
  return keepWhole(path, make<Texture>(std::string(path), std::move(decoded)));
}

void Textures::release(std::string_view path) {
  auto found = wholePictures().find(path);
  if (found != wholePictures().end()) wholePictures().erase(found);
}

void Textures::releaseAll() { wholePictures().clear(); }

size_t Textures::bytes() const { return Texture::allBytes(); }
int Textures::count() const { return static_cast<int>(wholePictures().size()); }

Frames& frames() {
  static Frames all;
  return all;
}

bool Frames::add(std::string_view description) {
  return sheets().pictures.contains(description) || add(description, files::readSound(description, Json::parse));
}

bool Frames::add(std::string_view description, const Json& sheet) {
  if (sheets().pictures.contains(description)) return true;
  auto whole = sheet ? textures().file(sheetPicture(description, sheet)) : nullptr;
  if (!whole) {
    logOnce(description, "no sheet: " + std::string(description));
    return false;
  }
  sheets().pictures.emplace(description, whole->name);
  Json cuts = sheet["frames"];
  for (const std::string& name : cuts.keys()) {
    if (auto own = textures().find(folderOf(description) + name)) {  // a loose file of the same name replaces this part of the sheet
      sheets().frames.insert_or_assign(name, NamedFrame{named(name, *own), std::string(description)});
      continue;
    }
    Json numbers = cuts[name];
    auto number = [&](int index) {
      return static_cast<float>(std::clamp<double>(numbers[index].asNumber(), -MOST_PIXELS_A_SIDE, MOST_PIXELS_A_SIDE));
    };
    auto frame = make<Frame>();
    frame->name = name;
    frame->texture = whole->texture;
    frame->cut = whole->cut.cut({number(0), number(1), number(2), number(3)});
    bool trimmed = numbers.count() == 8;
    frame->offset = trimmed ? Point{number(4), number(5)} : Point{};
    frame->size = trimmed ? Size{number(6), number(7)} : Size{number(2), number(3)};
    if (frame->cut.empty() || frame->size.w <= 0 || frame->size.h <= 0 || (numbers.count() != 4 && !trimmed)) {
      logLine("frame " + name + " of " + std::string(description) + " has no place in the picture");
      continue;
    }
    sheets().frames.insert_or_assign(name, NamedFrame{frame, std::string(description)});
  }
  return true;
}

void Frames::remove(std::string_view description) {
  auto picture = sheets().pictures.find(description);
  if (picture == sheets().pictures.end()) return;
  std::erase_if(sheets().frames, [&](const auto& entry) { return entry.second.sheet == description; });
  textures().release(picture->second);
  sheets().pictures.erase(picture);
}

void Frames::removeAll() {
  sheets().frames.clear();
  sheets().pictures.clear();
  sheets().loose.clear();
  sheets().backdrops.clear();
}

Ref<const Frame> Frames::find(std::string_view name) const {
  auto found = sheets().frames.find(name);
  return found == sheets().frames.end() ? nullptr : found->second.frame;
}

Ref<const Frame> Frames::frame(std::string_view name) {
  if (auto known = find(name)) return known;
  static std::string path;  // static, so that the next call reuses its memory
  path.assign(sheets().looseFolder).append(name);
  Ref<const Frame> file = textures().file(path);
  if (!file || sheets().looseFolder.empty()) return file;
  noteLooseFile(name, file->size);
  auto known = sheets().loose.find(name);
  if (known != sheets().loose.end() && known->second->texture == file->texture) return known->second;
  return sheets().loose.insert_or_assign(std::string(name), named(name, *file)).first->second;
}

void Frames::looseFolder(std::string_view folder) { sheets().looseFolder = folder; }
