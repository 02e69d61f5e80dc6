/*
 * Makes and checks signed tokens in the JWT format: header, claims and signature, each in URL-safe
 * Base64 and joined by dots. Make signs the first two parts, and Verify signs them again and
 * compares before it reads any claim. Each token carries a kind and an expiry time, so one made
 * for one purpose is refused for another. Player combines these steps to find out who sent a
 * request.
 */
#include "Token.h"

#include <boost/json.hpp>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <ctime>

namespace {

std::string Encode(std::string_view bytes) {
    // Base64 writes four characters for three bytes, and EVP_EncodeBlock a zero byte behind them.
    std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0');
    const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
    const int length =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), data, int(bytes.size()));
    text.resize(length);
    // These two characters have a meaning in URLs, and the padding can be worked out again from
    // the length.
    std::replace(text.begin(), text.end(), '+', '-');
    std::replace(text.begin(), text.end(), '/', '_');
    while (text.ends_with('=')) text.pop_back();
    return text;
}

std::string Decode(std::string text) {
    std::replace(text.begin(), text.end(), '-', '+');
    std::replace(text.begin(), text.end(), '_', '/');
    // A text of 43 characters lacks one; a multiple of four lacks none, thanks to the outer
    // remainder.
    const size_t missing = (4 - text.size() % 4) % 4;
    text.append(missing, '=');
    std::string bytes(text.size() / 4 * 3 + 1, '\0');
    const auto* data = reinterpret_cast<const unsigned char*>(text.data());
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), data, int(text.size()));
    // EVP_DecodeBlock counts padding as zero bytes: 44 characters give 33 bytes, of which 32 are
    // real. It returns -1 for malformed text, which leaves an empty result.
    bytes.resize(std::max(0, size - int(missing)));
    return bytes;
}

std::string Sign(std::string_view text) {
    constexpr std::string_view key = "practice makes perfect";
    unsigned char hash[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(EVP_sha256(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()),
         text.size(), hash, &size);
    return Encode({reinterpret_cast<const char*>(hash), size});
}

} // namespace

std::string Token::Make(std::string_view kind, json::object claims, long seconds) {
    claims["kind"] = kind;
    // Replaces any "kind" or "exp" among the given claims. The time is in seconds since 1970, as
    // Verify expects.
    claims["exp"] = std::time(nullptr) + seconds;
    const std::string text = Encode(R"({"alg":"HS256","typ":"JWT"})") + "." + Encode(json::serialize(claims));
    return text + "." + Sign(text);
}

json::object Token::Verify(std::string_view kind, std::string_view token) {
    const size_t first = token.find('.');
    const size_t last = token.rfind('.');
    // Without a dot, or with just one, both searches give the same position.
    const bool hasThreeParts = first != last; // header, claims and signature
    if (!hasThreeParts || Sign(token.substr(0, last)) != token.substr(last + 1)) {
        throw GameError(401, 401001, "The token is not valid");
    }
    const std::string claims = Decode(std::string(token.substr(first + 1, last - first - 1)));
    json::object object = json::parse(claims).as_object();
    if (object.at("kind").as_string() != kind)
        throw GameError(401, 401002, "The token is for something else");
    // The last second doesn't count: with an exp of 1000, a token passes at 999 and fails at 1000.
    if (object.at("exp").as_int64() <= std::time(nullptr))
        throw GameError(401, 401003, "The token has expired");
    return object;
}

std::string Token::Bearer(const Request& request) {
    const std::string header = request.Header("authorization");
    return header.starts_with("Bearer ") ? header.substr(7) : "";
}

std::string Token::Player(const Request& request) {
    // Tokens of any other kind are refused before clientID is read.
    return json::value_to<std::string>(Verify("game", Bearer(request)).at("clientID"));
}
