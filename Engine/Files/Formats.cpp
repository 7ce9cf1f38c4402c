/*
 * Turns byte vectors into encrypted, packed, encoded or hashed ones through nettle, zlib and
 * bzip2, and back where that is possible. Each call is complete in itself: the library's state
 * lives in a local object, and no state is shared between calls. The packers' states are freed by
 * destructors, so a FormatError thrown halfway leaks nothing. DesDecrypt is DesDecryptDamaged with
 * a check of length and padding around it. The Bzip2 pair agrees on a length of 4 bytes in front
 * of the stream.
 */
#include "Engine/Files/Formats.h"

#include <algorithm>
#include <bzlib.h>
#include <nettle/base64.h>
#include <nettle/cbc.h>
#include <nettle/des.h>
#include <nettle/sha2.h>
#include <zlib.h>

namespace
{
// A cipher of one stream: the vector changes with every block.
struct Des
{
    des_ctx context;
    uint8_t vector[DES_BLOCK_SIZE];

    // nettle gets bare pointers and reads 8 bytes from each, so the sizes have to be checked
    // before.
    Des(const Bytes& key, const Bytes& start)
    {
        if (key.size() != DES_KEY_SIZE || start.size() != DES_BLOCK_SIZE)
            throw FormatError("The cipher's key and vector have 8 bytes each");
        des_set_key(&context, key.data());
        std::copy(start.begin(), start.end(), vector);
    }
};

// The packers' interfaces want a pointer also for nothing.
Bytes NotEmpty(const Bytes& bytes)
{
    // One byte is enough to give data() an address. The callers still pass the size of the
    // original, so this byte is never packed.
    return bytes.empty() ? Bytes(1) : bytes;
}

struct Inflater
{
    // The zeros matter: with null allocators zlib takes its own, and the init call reads these
    // fields.
    z_stream stream{};
    Inflater() { inflateInit2(&stream, MAX_WBITS + 16); }           // + 16: with the gzip frame
    ~Inflater() { inflateEnd(&stream); }
};

struct Deflater
{
    z_stream stream{};
    Deflater() { deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + 16, 8, Z_DEFAULT_STRATEGY); }
    ~Deflater() { deflateEnd(&stream); }
};
}

// There is always padding, from 1 to 8 bytes. 5 bytes get three bytes of value 3, and 8 bytes get
// a whole block of eights, since 8 - 8 % 8 is 8. So decrypting can rely on the last byte.
Bytes Formats::DesEncrypt(const Bytes& plain, const Bytes& key, const Bytes& vector)
{
    Des des(key, vector);
    const size_t padding = DES_BLOCK_SIZE - plain.size() % DES_BLOCK_SIZE;
    Bytes result = plain;
    result.insert(result.end(), padding, static_cast<uint8_t>(padding));
    const auto encrypt = reinterpret_cast<nettle_cipher_func*>(des_encrypt);
    // Source and target are the same buffer, which nettle's CBC encryption permits.
    cbc_encrypt(&des.context, encrypt, DES_BLOCK_SIZE, des.vector, result.size(), result.data(), result.data());
    return result;
}

Bytes Formats::DesDecryptDamaged(const Bytes& cipher, const Bytes& key, const Bytes& vector)
{
    Des des(key, vector);
    // Bytes after the last whole block are dropped: 21 bytes of cipher give 16 of text. The
    // padding isn't looked at and stays in the result. A wrong key or vector size still throws.
    Bytes result(cipher.size() - cipher.size() % DES_BLOCK_SIZE);
    const auto decrypt = reinterpret_cast<nettle_cipher_func*>(des_decrypt);
    cbc_decrypt(&des.context, decrypt, DES_BLOCK_SIZE, des.vector, result.size(), result.data(), cipher.data());
    return result;
}

Bytes Formats::DesDecrypt(const Bytes& cipher, const Bytes& key, const Bytes& vector)
{
    // An empty text is refused too, as back() below needs at least one byte.
    if (cipher.empty() || cipher.size() % DES_BLOCK_SIZE != 0)
        throw FormatError("The encrypted length is no multiple of 8");
    Bytes result = DesDecryptDamaged(cipher, key, vector);
    const uint8_t padding = result.back();              // so many bytes, each with that value
    // The range is tested first, so the count never begins before the buffer, which holds at least
    // 8 bytes here. A last byte of 3 demands that the last three bytes are all 3.
    const bool isPadding = padding >= 1 && padding <= DES_BLOCK_SIZE && std::count(result.end() - padding, result.end(), padding) == padding;
    if (!isPadding)
        throw FormatError("The encrypted text has a wrong padding");
    result.resize(result.size() - padding);
    return result;
}

Bytes Formats::GzipPack(const Bytes& plain)
{
    Deflater packer;
    Bytes source = NotEmpty(plain);
    // With room for the worst case one call of deflate does it all, so anything but Z_STREAM_END
    // is a failure.
    Bytes result(deflateBound(&packer.stream, plain.size()));
    packer.stream.next_in = source.data();
    packer.stream.avail_in = static_cast<uInt>(plain.size());
    packer.stream.next_out = result.data();
    packer.stream.avail_out = static_cast<uInt>(result.size());
    if (deflate(&packer.stream, Z_FINISH) != Z_STREAM_END)
        throw FormatError("Can't pack the bytes");
    result.resize(packer.stream.total_out);
    return result;
}

Bytes Formats::GzipUnpack(const Bytes& packed, size_t limit)
{
    Inflater unpacker;
    Bytes source = packed;
    Bytes result;
    unpacker.stream.next_in = source.data();
    unpacker.stream.avail_in = static_cast<uInt>(source.size());
    // The unpacked size isn't known beforehand, so the result grows by chunks of at most 16384
    // bytes. As the limit is tested after each, the result exceeds it by no more than one chunk
    // before the throw.
    for (;;)
    {
        uint8_t chunk[16384];
        unpacker.stream.next_out = chunk;
        unpacker.stream.avail_out = sizeof(chunk);
        const int outcome = inflate(&unpacker.stream, Z_NO_FLUSH);
        // Input that is cut off ends here as well: with nothing left to read inflate returns
        // Z_BUF_ERROR.
        if (outcome != Z_OK && outcome != Z_STREAM_END)
            throw FormatError("The packed bytes are broken");
        result.insert(result.end(), chunk, unpacker.stream.next_out);
        if (result.size() > limit)
            throw FormatError("The unpacked bytes are too many");
        if (outcome == Z_STREAM_END)
            return result;
    }
}

Bytes Formats::Bzip2Pack(const Bytes& plain)
{
    static constexpr int kLargestBlocks = 9;
    Bytes source = NotEmpty(plain);
    // The library takes the room available in this variable and leaves the packed size in it.
    auto size = static_cast<unsigned>(plain.size() + plain.size() / 100 + 600);         // enough, says the library
    Bytes result(4 + size);
    // Lowest byte first: a length of 300 becomes 44, 1, 0, 0.
    for (size_t i = 0; i < 4; ++i)
        result[i] = static_cast<uint8_t>(plain.size() >> (8 * i));
    const int outcome = BZ2_bzBuffToBuffCompress(reinterpret_cast<char*>(result.data() + 4), &size, reinterpret_cast<char*>(source.data()),
                                                 static_cast<unsigned>(plain.size()), kLargestBlocks, 0, 0);
    if (outcome != BZ_OK)
        throw FormatError("Can't pack the bytes");
    result.resize(4 + size);
    return result;
}

Bytes Formats::Bzip2Unpack(const Bytes& packed, size_t limit)
{
    if (packed.size() < 4)
        throw FormatError("The packed bytes are broken");
    // The top byte is cast before its shift, because from 128 on it wouldn't fit a signed int.
    const uint32_t length = packed[0] | packed[1] << 8 | packed[2] << 16 | static_cast<uint32_t>(packed[3]) << 24;
    // Tested before the buffer is made: the length comes from the file and could otherwise demand
    // up to 4 GB.
    if (length > limit || length > INT32_MAX)
        throw FormatError("The unpacked bytes are too many");
    Bytes source(packed.begin() + 4, packed.end());
    // Gives the library a pointer even when nothing follows the length. The size passed below
    // doesn't count this byte.
    source.push_back(0);
    Bytes result(length + 1);                   // one more shows a stream that is longer than it says
    auto size = static_cast<unsigned>(result.size());
    const int outcome = BZ2_bzBuffToBuffDecompress(reinterpret_cast<char*>(result.data()), &size, reinterpret_cast<char*>(source.data()),
                                                   static_cast<unsigned>(packed.size() - 4), 0, 0);
    // If the length says 300, a stream of 301 bytes fits the buffer but fails the comparison, and
    // a longer one fails in the library.
    if (outcome != BZ_OK || size != length)
        throw FormatError("The packed bytes are broken");
    result.resize(length);
    return result;
}

std::string Formats::Base64(const Bytes& bytes)
{
    // Every 3 bytes begun take 4 characters, so 4 bytes make 8 with "=" at the end. The raw
    // encoder writes no closing zero.
    std::string text(BASE64_ENCODE_RAW_LENGTH(bytes.size()), '\0');
    base64_encode_raw(text.data(), bytes.size(), bytes.data());
    return text;
}

std::string Formats::Sha256(const Bytes& bytes)
{
    sha256_ctx context;
    uint8_t digest[SHA256_DIGEST_SIZE];
    sha256_init(&context);
    sha256_update(&context, bytes.size(), bytes.data());
    sha256_digest(&context, sizeof(digest), digest);
    std::string text;
    // The high half comes first: 0xa7 gives "a7".
    for (const uint8_t byte : digest)
        text.append({ "0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15] });
    return text;
}
