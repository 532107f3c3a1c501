// The SDK's own client for the platform's web API, and the cipher of its desktop and web editions.
#pragma once

#include "engine/component.h"
#include "platform/sdk/aes.h"
#include "platform/sdk/plugin.h"

namespace PrivateTessly {

template <class T>
struct TesslyNetworkResult {
  using Code = std::optional<int32_t>;

  static TesslyNetworkResult GetSuccessResult(T data) { return {true, std::move(data)}; }
  static TesslyNetworkResult GetFailResult(Code errorCode, std::string errorMessage) {
    return GetFailResult({}, errorCode, std::move(errorMessage));
  }
  static TesslyNetworkResult GetFailResult(T data, Code errorCode, std::string errorMessage) {
    return {false, std::move(data), errorCode, std::move(errorMessage)};
  }
  static TesslyNetworkResult GetFailResultByNotSupport() {
    return GetTesslyResult(TesslyPrivateUtils::BuildNotSupportErrorMessage());
  }
  static TesslyNetworkResult GetTesslyResult(const auto& other) {  // all but the content
    return {other.Success, {}, other.ErrorCode, other.ErrorMessage};
  }

  TesslyNetworkResult& SetSuccess(bool success) {
    Success = success;
    return *this;
  }
  TesslyNetworkResult& SetData(T data) {
    Content = std::move(data);
    return *this;
  }
  TesslyNetworkResult& SetError(Code errorCode, std::string errorMessage) {
    ErrorCode = errorCode;
    ErrorMessage = std::move(errorMessage);
    return *this;
  }

  std::string ToString() const {
    if (Success)
      return "[TesslyNetworkResult : Success!!\n Content=" + Json(boost::json::value(Content)).text();
    return "[TesslyNetworkResult : Fail!!\n errorCode=" + (ErrorCode ? std::to_string(*ErrorCode) : "") +
           ", getErrorMessage=" + ErrorMessage;
  }

  bool Success = false;
  T Content = {};
  Code ErrorCode = {};
  std::string ErrorMessage = {};
};

template <class T>
using TesslyNetworkResultCallback = std::function<void(const TesslyNetworkResult<T>&)>;

// Each request calls back once, unless it is answered with 200 and no body.
class TesslyNetworkManager : public engine::Component {
 public:
  enum class ContentType { DEFAULT, JSON };
  enum class HttpMethod { GET, POST };
  using Values = boost::json::object;  // of headers only texts and 32-bit numbers are sent
  using Callback = TesslyNetworkResultCallback<std::string>;

  static constexpr const char* TAG = "[TesslyNetworkManager]";
  static TesslyNetworkManager& Instance();

  void SendGetMessage(std::string url, const Values& headers, const Values& parameters, Callback callback);
  void SendPostMessageWithJsonBody(std::string url, const Values& headers, std::string jsonRequest,
                                   Callback callback);
  void StartWebRequest(std::string url, ContentType contentType, HttpMethod httpmethod, const Values& headers,
                       const Values& parameters, std::string jsonRequest, Callback callback);
};

// Between a text and hexadecimal digits. `isReady` only counts the key's and the vector's letters; the others
// throw unless all of them are hexadecimal digits, too.
struct CryptUtil {
  static constexpr size_t DEFAULT_LENGTH = 32;

  bool isReady() const { return iv.size() == DEFAULT_LENGTH && key.size() == DEFAULT_LENGTH && AESMode >= 0; }
  std::string AES_ENCODE(std::string_view plainText) const { return cipher().encrypt(plainText); }
  std::string AES_DECODE(std::string_view hex) const { return cipher().decrypt(hex).value_or(""); }

  std::string iv, key;
  int32_t AESMode = -1;  // 1: as a stream; another one that is not negative: in blocks

 private:
  aes::Cipher cipher() const { return {key, iv, AESMode == 1 ? aes::Mode::stream : aes::Mode::blocks}; }
};

}  // namespace PrivateTessly
