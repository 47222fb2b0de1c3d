#pragma once

// How larger texts travel: gzip to make them small, Base64 to make them text again. What comes back may have been
// tampered with or cut off, so unpacking can fail, and it never grows without limit.

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace ZipHelper {

constexpr std::size_t LargestText = 64u << 20;

std::string Compress(std::string_view bytes);
std::optional<std::string> Decompress(std::string_view bytes);

// Base64 of gzip; an empty text stays empty.
std::string GZipCompressString(std::string_view text);
std::optional<std::string> GZipDecompressString(std::string_view text);

} // namespace ZipHelper
