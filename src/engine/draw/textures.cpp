#include "engine/draw/textures.h"

#include <SDL_image.h>

#include <algorithm>
#include <map>
#include <unordered_map>
#include <vector>

#include "engine/app/app.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/draw/texture.h"
#include "engine/services/files.h"

namespace {

constexpr int MOST_PIXELS_A_SIDE = 8192;

size_t bytesOfAll = 0;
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
  std::map<std::string, std::string, std::less<>> pictures;  // by description
  FrameMap loose;                                            // files under the names by which they were asked for
  std::string looseFolder;
};
Sheets& sheets() {
  static Sheets all;
  return all;
}

// What a file says of itself before it is decoded; 0x0 for one that is neither PNG nor JPEG.
struct PromisedSize {
  uint32_t w = 0, h = 0;
  // A damaged or hostile file may promise a picture that fills the memory.
  bool sober() const { return w > 0 && h > 0 && w <= MOST_PIXELS_A_SIDE && h <= MOST_PIXELS_A_SIDE; }
};

uint32_t bigEndian(std::string_view bytes, size_t at, size_t length) {
  uint32_t value = 0;
  for (char byte : bytes.substr(std::min(at, bytes.size()), length)) value = value << 8 | static_cast<uint8_t>(byte);
  return value;
}

bool isPng(std::string_view bytes) { return bytes.starts_with("\x89PNG") && bytes.size() >= 24 && bytes.substr(12, 4) == "IHDR"; }

// Segments of a marker and a length follow each other up to the one that begins the picture.
PromisedSize jpegSize(std::string_view bytes) {
  if (!bytes.starts_with("\xff\xd8")) return {};
  for (size_t at = 2; bigEndian(bytes, at, 1) == 0xff;) {
    uint32_t marker = bigEndian(bytes, at + 1, 1);
    bool begins = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
    if (begins) return {bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2)};
    if (marker < 0xc0 || (marker >= 0xd0 && marker <= 0xda)) break;  // these have no length, or no place here
    at += marker == 0xff ? 1 : 2 + bigEndian(bytes, at + 2, 2);
  }
  return {};
}

PromisedSize promisedSize(std::string_view bytes) {
  return isPng(bytes) ? PromisedSize{bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4)} : jpegSize(bytes);
}

uint32_t premultiplied(uint32_t pixel) {
  uint32_t alpha = pixel >> 24;
  if (alpha == 255) return pixel;
  auto part = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
  return alpha << 24 | part(16) | part(8) | part(0);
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

std::string pictureOf(std::string_view description, const Json& sheet) {
  std::string image = sheet["image"].asText();
  return image.empty() ? image : folderOf(description) + image;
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

Texture::Part Texture::part(int x, int y, int width, int height) const {
  if (drawn_) return {drawn_->row(y) + x, w, true};
  if (!packed_) {
    auto read = files::readSound(path_, decodePicture);
    if (!read || read->w != w || read->h != h) {  // replaced or lost since: an empty picture of the old size
      Pixels empty(w, h);
      std::fill_n(empty.data.get(), static_cast<size_t>(w) * h, 0);
      read = std::make_shared<PackedPixels>(empty);
    }
    hold(std::move(read));
  }
  static std::vector<uint32_t> unpacked;  // keeps its memory from part to part
  unpacked.resize(static_cast<size_t>(width) * height);
  packed_->read(x, y, width, height, unpacked.data());
  return {unpacked.data(), width, false};
}

void Texture::dropPixels() const { hold(nullptr); }

size_t Texture::allBytes() { return bytesOfAll; }

TextureKeeper::TextureKeeper() { keepers.push_back(this); }
TextureKeeper::~TextureKeeper() { std::erase(keepers, this); }

Frame::~Frame() = default;

std::shared_ptr<const PackedPixels> decodePicture(std::string_view bytes) {
  if (!promisedSize(bytes).sober()) return {};
  SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  SDL_Surface* read = isPng(bytes) ? IMG_LoadPNG_RW(source) : IMG_LoadJPG_RW(source);
  SDL_RWclose(source);
  if (!read || read->w > MOST_PIXELS_A_SIDE || read->h > MOST_PIXELS_A_SIDE || read->w < 1 || read->h < 1) {
    SDL_FreeSurface(read);
    return {};
  }
  SDL_Surface* surface = SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_ARGB8888, 0);
  SDL_FreeSurface(read);
  if (!surface) return {};
  Pixels picture(surface->w, surface->h);
  for (int y = 0; y < picture.h; ++y) {
    auto* from = reinterpret_cast<const uint32_t*>(static_cast<const uint8_t*>(surface->pixels) + static_cast<size_t>(y) * surface->pitch);
    std::transform(from, from + picture.w, picture.row(y), premultiplied);
  }
  SDL_FreeSurface(surface);
  return std::make_shared<PackedPixels>(picture);
}

std::string sheetPicture(std::string_view description) { return pictureOf(description, files::readSound(description, Json::parse)); }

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
  PromisedSize size = app().options().drawing ? PromisedSize{} : promisedSize(files::read(path).value_or(""));
  if (size.sober()) return keepWhole(path, make<Texture>(std::string(path), static_cast<int>(size.w), static_cast<int>(size.h)));
  return adopt(path, files::readSound(path, decodePicture));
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
  if (sheets().pictures.contains(description)) return true;
  Json sheet = files::readSound(description, Json::parse);
  auto whole = sheet ? textures().file(pictureOf(description, sheet)) : nullptr;
  if (!whole) {
    logOnce(description, "no sheet: " + std::string(description));
    return false;
  }
  sheets().pictures.emplace(description, whole->name);
  Json cuts = sheet["frames"];
  for (const std::string& name : cuts.keys()) {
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
}

Ref<const Frame> Frames::find(std::string_view name) const {
  auto found = sheets().frames.find(name);
  return found == sheets().frames.end() ? nullptr : found->second.frame;
}

Ref<const Frame> Frames::frame(std::string_view name) {
  if (auto known = find(name)) return known;
  static std::string path;  // keeps its memory
  path.assign(sheets().looseFolder).append(name);
  Ref<const Frame> file = textures().file(path);
  if (!file || sheets().looseFolder.empty()) return file;
  auto known = sheets().loose.find(name);
  if (known != sheets().loose.end() && known->second->texture == file->texture) return known->second;
  auto named = make<Frame>(*file);
  named->name = name;
  return sheets().loose.insert_or_assign(std::string(name), named).first->second;
}

void Frames::looseFolder(std::string_view folder) { sheets().looseFolder = folder; }
