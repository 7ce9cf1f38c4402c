// Formats.h
// Ciphers, checksums and packers for files that the game exchanges.
#pragma once

#include "Engine/Files/Files.h"

#include <stdexcept>

class FormatError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

namespace Formats
{
// DES in CBC mode with PKCS #7 padding; key and vector have 8 bytes. Decrypting throws FormatError for a wrong length or padding.
Bytes DesEncrypt(const Bytes& plain, const Bytes& key, const Bytes& vector);
Bytes DesDecrypt(const Bytes& cipher, const Bytes& key, const Bytes& vector);
// The whole blocks of a text that is cut off or damaged. What stands behind the text's end comes with them.
Bytes DesDecryptDamaged(const Bytes& cipher, const Bytes& key, const Bytes& vector);

Bytes GzipPack(const Bytes& plain);
Bytes GzipUnpack(const Bytes& packed, size_t limit);            // throws FormatError when broken or longer than the limit
Bytes Bzip2Pack(const Bytes& plain);                            // behind the plain length: 4 bytes, little-endian
Bytes Bzip2Unpack(const Bytes& packed, size_t limit);

std::string Base64(const Bytes& bytes);
std::string Sha256(const Bytes& bytes);                         // lower-case hexadecimal
}
