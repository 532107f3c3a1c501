/*
 * Encrypts and decrypts with OpenSSL and converts between bytes, hexadecimal digits and base64.
 * The ciphers all end in the first `run`, which takes raw bytes; `Cipher` holds its key and vector
 * as hex and decodes them on each call, while the 256-bit functions pass theirs straight on. Data
 * that does not fit comes back as none, but an unusable `Cipher` throws.
 */
#include "platform/sdk/aes.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "engine/numbers.h"

namespace aes {

namespace {

constexpr size_t blockSize = 16;

const uint8_t* in(std::string_view bytes) { return reinterpret_cast<const uint8_t*>(bytes.data()); }
uint8_t* out(std::string& bytes) { return reinterpret_cast<uint8_t*>(bytes.data()); }

// None when the key, the vector or the input does not fit the cipher.
std::optional<std::string> run(const EVP_CIPHER* kind, std::string_view key, std::string_view iv,
                               std::string_view input, bool encrypts) {
  // OpenSSL reads the key and vector through bare pointers without learning their lengths, so a
  // short one would be read past its end.
  if (std::ssize(key) != EVP_CIPHER_key_length(kind) || iv.size() != blockSize) return std::nullopt;
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(),
                                                                           EVP_CIPHER_CTX_free);
  // Padding adds 1 to 16 bytes: 16 bytes of input become 32.
  std::string output(input.size() + blockSize, '\0');
  int body = 0, tail = 0;
  if (!context || !EVP_CipherInit_ex(context.get(), kind, nullptr, in(key), in(iv), encrypts) ||
      !EVP_CipherUpdate(context.get(), out(output), &body, in(input), static_cast<int>(input.size())) ||
      !EVP_CipherFinal_ex(context.get(), out(output) + body, &tail))
    return std::nullopt;
  // `body` and `tail` count what was really written; in stream mode 5 bytes stay 5.
  output.resize(body + tail);
  return output;
}

std::optional<std::string> run(const Cipher& cipher, std::string_view input, bool encrypts) {
  if (!cipher.isUsable()) throw std::invalid_argument("an AES key and its vector are 32 hexadecimal digits");
  const EVP_CIPHER* kind = cipher.mode == Mode::stream ? EVP_aes_128_cfb8() : EVP_aes_128_cbc();
  return run(kind, *fromHex(cipher.key), *fromHex(cipher.iv), input, encrypts);
}

}  // namespace

bool Cipher::isUsable() const {
  // The lengths are tested too, since `fromHex` takes any number of digits.
  return key.size() == 2 * blockSize && iv.size() == 2 * blockSize && fromHex(key) && fromHex(iv);
}

std::string Cipher::encrypt(std::string_view plainText) const {
  return toHex(run(*this, plainText, true).value());
}

std::optional<std::string> Cipher::decrypt(std::string_view hex) const {
  const auto bytes = fromHex(hex);
  return bytes ? run(*this, *bytes, false) : std::nullopt;
}

std::optional<std::string> encrypt256(std::string_view plain, std::string_view key, std::string_view iv) {
  return run(EVP_aes_256_cbc(), key, iv, plain, true);
}

std::optional<std::string> decrypt256(std::string_view secret, std::string_view key, std::string_view iv) {
  return run(EVP_aes_256_cbc(), key, iv, secret, false);
}

std::optional<std::string> decryptByPhrase(std::string_view base64, std::string_view phrase,
                                           std::string_view iv) {
  const auto secret = fromBase64(base64);
  // The digest's 32 bytes are just the key length that AES-256 asks for.
  return secret ? decrypt256(*secret, sha256(phrase), iv) : std::nullopt;
}

std::string sha256(std::string_view bytes) {
  std::string digest(32, '\0');
  EVP_Digest(bytes.data(), bytes.size(), out(digest), nullptr, EVP_sha256(), nullptr);
  return digest;
}

std::string randomBytes(size_t count) {
  std::string random(count, '\0');
  // Throws instead of returning a string that may still hold the zeros it was filled with.
  if (RAND_bytes(out(random), static_cast<int>(count)) != 1) throw std::runtime_error("no random numbers");
  return random;
}

std::string randomHex(size_t bytes) { return toHex(randomBytes(bytes)); }

std::string toHex(std::string_view bytes) {
  constexpr std::string_view digits = "0123456789abcdef";
  std::string hex;
  // The byte is unsigned, so that the shift gives 0 to 15: 0xf3 becomes "f3".
  for (const unsigned char byte : bytes) hex += {digits[byte >> 4], digits[byte & 15]};
  return hex;
}

std::optional<std::string> fromHex(std::string_view hex) {
  std::string bytes;
  for (; hex.size() >= 2; hex.remove_prefix(2)) {
    const auto byte = engine::exactNumber<uint8_t>(hex.substr(0, 2), 16);
    if (!byte) return std::nullopt;
    bytes += static_cast<char>(*byte);
  }
  return bytes;
}

std::string toBase64(std::string_view bytes) {
  // Every 3 bytes, or a part of them, take 4 characters: 5 bytes give 8, and 9 with the zero.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // and the zero that OpenSSL writes behind it
  text.resize(EVP_EncodeBlock(out(text), in(bytes), static_cast<int>(bytes.size())));
  return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
  std::string digits(text);
  // `isspace` is undefined for most negative values, hence the unsigned letter.
  std::erase_if(digits, [](unsigned char letter) { return std::isspace(letter); });
  if (digits.size() > INT_MAX) return std::nullopt;
  std::string bytes(digits.size(), '\0');
  const int length = EVP_DecodeBlock(out(bytes), in(digits), static_cast<int>(digits.size()));
  const int padding = digits.ends_with("==") ? 2 : digits.ends_with('=') ? 1 : 0;
  // A failure is -1, which is below any padding. "TQ==" decodes to a length of 3, and less 2 for
  // the padding leaves 1 byte.
  if (length < padding) return std::nullopt;
  bytes.resize(length - padding);  // OpenSSL counts each "=" as a byte
  return bytes;
}

}  // namespace aes
