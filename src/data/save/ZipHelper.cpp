#include "data/save/ZipHelper.h"

#include "data/save/GameUtil.h"

#include <algorithm>
#include <zlib.h>

// Asks zlib for the gzip form.
static constexpr int GzipWindow = 15 + 16;

std::string ZipHelper::Compress(std::string_view bytes)
{
	z_stream stream{};
	deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY);
	std::string packed(deflateBound(&stream, bytes.size()), '\0');
	stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
	stream.avail_in = uInt(bytes.size());
	stream.next_out = reinterpret_cast<Bytef*>(packed.data());
	stream.avail_out = uInt(packed.size());
	deflate(&stream, Z_FINISH);
	packed.resize(stream.total_out);
	deflateEnd(&stream);
	return packed;
}

std::optional<std::string> ZipHelper::Decompress(std::string_view bytes)
{
	z_stream stream{};
	inflateInit2(&stream, GzipWindow);
	stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
	stream.avail_in = uInt(bytes.size());
	std::string text;
	int result = Z_OK;
	while (result == Z_OK && text.size() <= LargestText) {
		std::size_t known = text.size();
		text.resize(known + std::max<std::size_t>(known, 16384));
		stream.next_out = reinterpret_cast<Bytef*>(text.data() + known);
		stream.avail_out = uInt(text.size() - known);
		result = inflate(&stream, Z_NO_FLUSH);
		text.resize(text.size() - stream.avail_out);
	}
	inflateEnd(&stream);
	if (result != Z_STREAM_END || text.size() > LargestText)
		return {};
	return text;
}

std::string ZipHelper::GZipCompressString(std::string_view text)
{
	return text.empty() ? "" : GameUtil::Base64Encode(Compress(text));
}

std::optional<std::string> ZipHelper::GZipDecompressString(std::string_view text)
{
	if (text.empty())
		return "";
	auto bytes = GameUtil::Base64Decode(text);
	return bytes ? Decompress(*bytes) : std::nullopt;
}
