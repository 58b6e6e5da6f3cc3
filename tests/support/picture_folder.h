/*
 * Points the engine's file lookup at a temporary folder, which tests fill with plain-coloured
 * pictures and text files.
 */
#pragma once
#include <filesystem>
#include <vector>

#include "engine/draw/save_png.h"
#include "engine/draw/textures.h"
#include "tests/support/folder.h"

inline std::string sampleFile(const char* name) {
  // Found through the path of this header at compile time, so the sources must still be there when
  // the test runs.
  return files::readFromDisk(std::filesystem::path(__FILE__).replace_filename("samples") / name).value();
}

// A temporary folder for pictures and sprite sheets. The destructor also removes its pictures from memory.
class PictureFolder : public TestFolder {
 public:
  PictureFolder() { files::setFolders(*this / "", ""); }
  ~PictureFolder() {
    // Runs before the base destructor deletes the folder, so the files can still be listed by
    // name.
    for (const std::string& name : files::list("")) textures().release(name);
    frames().setLooseFolder("");
  }
  void writePicture(const char* name, int w, int h, uint32_t argb) {
    std::vector<uint32_t> pixels(static_cast<size_t>(w) * h, argb);
    savePng(*this / name, {pixels.data(), w, h, w}, Alpha::kept);
  }
  void writeText(const char* name, std::string_view content) { files::writeAtomically(*this / name, content); }
};
