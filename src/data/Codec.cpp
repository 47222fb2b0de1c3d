/*
 * Turns text into a printable packed form and back. Pack compresses with gzip and then writes
 * Base64; Unpack undoes the two steps in reverse order. Decoding reports unusable input as an
 * empty optional, so a caller can tell it from an empty text.
 */
#include "data/Codec.h"

#include <algorithm>
#include <openssl/evp.h>
#include <zlib.h>

// Asks zlib for the gzip form.
static constexpr int GzipWindow = 15 + 16;

std::string Codec::Base64(std::string_view bytes)
{
	// Three bytes become four signs, and EVP_EncodeBlock adds a closing zero, hence the extra
	// byte. For 4 bytes the buffer has 9 places and the returned length is 8, so the resize cuts
	// the zero off.
	std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
	int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
	    reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size()));
	text.resize(std::size_t(length));
	return text;
}

std::optional<std::string> Codec::FromBase64(std::string_view text)
{
	std::string tight;
	tight.reserve(text.size());
	std::copy_if(text.begin(), text.end(), std::back_inserter(tight),
	    [](char sign) { return sign != ' ' && sign != '\n' && sign != '\r' && sign != '\t'; });
	std::size_t end = std::min(tight.find('='), tight.size());
	// Counts from the first '=' to the end: "QQ==" has 2. The check below refuses any other sign
	// behind it.
	std::size_t padding = tight.size() - end;
	if (tight.size() % 4 != 0 || padding > 2 || tight.find_first_not_of('=', end) != tight.npos)
		return {};
	std::string bytes(tight.size() / 4 * 3, '\0');
	int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
	    reinterpret_cast<const unsigned char*>(tight.data()), int(tight.size()));
	if (length < 0)
		return {};
	// EVP_DecodeBlock counts the padding as decoded bytes: "QQ==" yields 3, and taking 2 away
	// leaves the one real byte.
	bytes.resize(std::size_t(length) - padding);
	return bytes;
}

std::string Codec::Gzip(std::string_view bytes)
{
	z_stream stream{};
	deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipWindow, 8, Z_DEFAULT_STRATEGY);
	// The bound needs the initialised stream. It leaves enough room for one deflate call with
	// Z_FINISH to write everything.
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

std::optional<std::string> Codec::Gunzip(std::string_view bytes, std::size_t largest)
{
	z_stream stream{};
	inflateInit2(&stream, GzipWindow);
	stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
	stream.avail_in = uInt(bytes.size());
	std::string text;
	int result = Z_OK;
	// Room grows by at least 16384 bytes a round and doubles once more is known; the unused tail
	// is trimmed after each call. Input that stops too early ends in Z_BUF_ERROR, so only
	// Z_STREAM_END counts as success. The text can pass `largest` within a round and is then
	// refused below.
	while (result == Z_OK && text.size() <= largest) {
		std::size_t known = text.size();
		text.resize(known + std::max<std::size_t>(known, 16384));
		stream.next_out = reinterpret_cast<Bytef*>(text.data() + known);
		stream.avail_out = uInt(text.size() - known);
		result = inflate(&stream, Z_NO_FLUSH);
		text.resize(text.size() - stream.avail_out);
	}
	inflateEnd(&stream);
	if (result != Z_STREAM_END || text.size() > largest)
		return {};
	return text;
}

std::string Codec::Pack(std::string_view text)
{
	// Empty text stays empty instead of becoming a gzip frame without content; Unpack mirrors
	// this.
	return text.empty() ? "" : Base64(Gzip(text));
}

std::optional<std::string> Codec::Unpack(std::string_view text)
{
	if (text.empty())
		return "";
	auto bytes = FromBase64(text);
	return bytes ? Gunzip(*bytes) : std::nullopt;
}
