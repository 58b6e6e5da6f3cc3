/*
 * Writes the given files into a zip archive in a memory buffer with libzip and returns its bytes.
 */
#include "tests/support/zip.h"

#include <zip.h>

std::string createZip(const std::vector<ZipFile>& files) {
  zip_error_t error;
  zip_source_t* buffer = zip_source_buffer_create(nullptr, 0, 0, &error);
  // zip_close() releases the archive's reference to the buffer. This extra one keeps it readable
  // until zip_source_free() below.
  zip_source_keep(buffer);
  zip_t* zip = zip_open_from_source(buffer, ZIP_TRUNCATE, &error);
  for (const ZipFile& file : files) {
    // The text is not copied, so `files` must stay unchanged until zip_close() has written the
    // archive.
    zip_source_t* text = zip_source_buffer(zip, file.text.data(), file.text.size(), 0);
    auto index = static_cast<zip_uint64_t>(zip_file_add(zip, file.name.c_str(), text, ZIP_FL_ENC_UTF_8));
    zip_set_file_compression(zip, index, file.isCompressed ? ZIP_CM_DEFLATE : ZIP_CM_STORE, 0);
    // Unix archives keep the file mode in the upper 16 bits of the attributes.
    zip_file_set_external_attributes(zip, index, 0, ZIP_OPSYS_UNIX, file.kind << 16);
  }
  zip_close(zip);
  zip_source_open(buffer);
  zip_source_seek(buffer, 0, SEEK_END);
  std::string bytes(static_cast<size_t>(zip_source_tell(buffer)), '\0');
  zip_source_seek(buffer, 0, SEEK_SET);
  zip_source_read(buffer, bytes.data(), bytes.size());
  zip_source_close(buffer);
  zip_source_free(buffer);
  return bytes;
}
