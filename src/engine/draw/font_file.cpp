#include "engine/draw/font_file.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_ADVANCES_H

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace {

// The library asks for a few bytes here and a few there, a dozen times for a letter. The pages last read answer most of that.
class PagedFile {
 public:
  explicit PagedFile(const std::string& place) : file_(::open(place.c_str(), O_RDONLY | O_CLOEXEC)) {}
  ~PagedFile() {
    if (file_ >= 0) close(file_);
  }
  size_t size() const { return static_cast<size_t>(std::max<off_t>(0, lseek(file_, 0, SEEK_END))); }

  size_t read(size_t at, uint8_t* to, size_t count) {
    if (count > PAGE) return readThrough(at, to, count);
    size_t done = 0;
    while (done < count) {
      size_t number = (at + done) / PAGE, from = (at + done) % PAGE;
      Page& page = pages_[number % pages_.size()];
      if (std::exchange(page.number, number) != number) page.length = readThrough(number * PAGE, page.bytes.data(), PAGE);
      if (from >= page.length) break;
      size_t part = std::min(count - done, page.length - from);
      std::copy_n(&page.bytes[from], part, to + done);
      done += part;
    }
    return done;
  }

 private:
  static constexpr size_t PAGE = 2048;
  struct Page {
    size_t number = SIZE_MAX, length = 0;
    std::array<uint8_t, PAGE> bytes;
  };
  size_t readThrough(size_t at, uint8_t* to, size_t count) const {
    return static_cast<size_t>(std::max<ssize_t>(0, pread(file_, to, count, static_cast<off_t>(at))));
  }
  int file_;
  std::array<Page, 128> pages_;
};

class FreeTypeFile : public FontFile {
 public:
  explicit FreeTypeFile(const std::string& place) : file_(place) {}
  ~FreeTypeFile() override { FT_Done_FreeType(library_); }

  bool open() {
    stream_.size = file_.size();
    if (stream_.size == 0 || FT_Init_FreeType(&library_) != 0) return false;
    stream_.descriptor.pointer = &file_;
    stream_.read = readAt;
    FT_Open_Args source{.flags = FT_OPEN_STREAM, .stream = &stream_};
    return FT_Open_Face(library_, &source, 0, &face_) == 0 && FT_IS_SCALABLE(face_);
  }

  Cover draw(char32_t character, float pixels) override {
    constexpr int PARTS_OF_A_PIXEL = 64;
    if (pixels != pixels_) FT_Set_Char_Size(face_, 0, std::lround((pixels_ = pixels) * PARTS_OF_A_PIXEL), 0, 0);
    // Hints look the same at these sizes and double the cost.
    if (FT_Load_Char(face_, character, FT_LOAD_RENDER | FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
    const FT_Bitmap& drawn = face_->glyph->bitmap;
    if (drawn.width == 0 || drawn.pixel_mode != FT_PIXEL_MODE_GRAY) return {};
    Cover letter(face_->glyph->bitmap_left, -face_->glyph->bitmap_top, static_cast<int>(drawn.width), static_cast<int>(drawn.rows));
    for (int y = 0; y < letter.h; ++y) std::copy_n(drawn.buffer + y * drawn.pitch, letter.w, &letter.at(0, y));
    return letter;
  }

  int advance(char32_t character, int pixels) override {
    FT_Fixed units = 0;
    FT_Get_Advance(face_, FT_Get_Char_Index(face_, character), FT_LOAD_NO_SCALE, &units);
    return static_cast<int>((units * pixels + face_->units_per_EM - 1) / face_->units_per_EM);
  }

 private:
  static unsigned long readAt(FT_Stream stream, unsigned long at, unsigned char* to, unsigned long count) {
    if (count == 0) return at > stream->size;  // only a move: 0 is success
    return static_cast<PagedFile*>(stream->descriptor.pointer)->read(at, to, count);
  }

  PagedFile file_;
  FT_StreamRec stream_{};
  FT_Library library_ = nullptr;
  FT_Face face_ = nullptr;
  float pixels_ = 0;
};

}  // namespace

std::unique_ptr<FontFile> FontFile::open(const std::string& place) {
  auto file = std::make_unique<FreeTypeFile>(place);
  return file->open() ? std::move(file) : nullptr;
}
