/*
 * Builds the text from Beast's own table of reason phrases; a number that the table lacks, such as
 * 299, gives just "HTTP 299".
 */
#include "engine/net/HttpStatus.h"

#include <ostream> // status.hpp uses it without including it

#include <boost/beast/http/status.hpp>
#include <fmt/format.h>

#include <string_view>

namespace http = boost::beast::http;

std::string HttpStatus::Describe(int status) {
    const http::status known = http::int_to_status(static_cast<unsigned>(status));
    if (known == http::status::unknown) return fmt::format("HTTP {}", status);
    const auto reason = http::obsolete_reason(known);
    return fmt::format("HTTP {} {}", status, std::string_view(reason.data(), reason.size()));
}
