#include "engine/data/Regex.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <chrono>

#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

namespace {

/// The step limit of one search, which is reached after a few milliseconds.
constexpr std::uint32_t MaxSteps = 200'000;
/// The most time that FindAll may take for one text.
constexpr std::chrono::milliseconds MaxTime(500);

std::string Describe(int code) {
    PCRE2_UCHAR text[200] = {};
    pcre2_get_error_message(code, text, sizeof(text));
    return reinterpret_cast<const char*>(text);
}

pcre2_match_context* Limits() {
    static pcre2_match_context* const limits = [] {
        pcre2_match_context* created = pcre2_match_context_create(nullptr);
        pcre2_set_match_limit(created, MaxSteps);
        return created;
    }();
    return limits;
}

/// Allows \K within lookarounds. Without this option, PCRE2 10.48 and newer report an error if a match starts
/// before the search position.
pcre2_compile_context* CompileContext() {
    static pcre2_compile_context* const context = [] {
        pcre2_compile_context* created = pcre2_compile_context_create(nullptr);
        pcre2_set_compile_extra_options(created, PCRE2_EXTRA_ALLOW_LOOKAROUND_BSK);
        return created;
    }();
    return context;
}

PCRE2_SPTR Bytes(std::string_view text) {
    return reinterpret_cast<PCRE2_SPTR>(text.data());
}

/// Returns the offset of the character after the one at `at`.
std::size_t NextLetter(std::string_view text, std::size_t at) {
    do {
        ++at;
    } while (at < text.size() && (text[at] & 0xC0) == 0x80);
    return at;
}

} // namespace

Regex::Regex(std::string_view pattern) {
    constexpr std::uint32_t Options = PCRE2_UTF | PCRE2_UCP | PCRE2_NEVER_BACKSLASH_C;
    int failure = 0;
    std::size_t place = 0;
    if (auto* created =
            pcre2_compile(Bytes(pattern), pattern.size(), Options, &failure, &place, CompileContext())) {
        code = std::shared_ptr<const void>(created, [](const void* old) {
            pcre2_code_free(const_cast<pcre2_code*>(static_cast<const pcre2_code*>(old)));
        });
    } else {
        error = Describe(failure) + " at " + std::to_string(place);
    }
}

std::optional<Regex::Match> Regex::Find(std::string_view text, std::size_t from) const {
    constexpr bool isKnownUtf8 = false;
    return Search(text, from, isKnownUtf8);
}

std::optional<Regex::Match> Regex::Search(std::string_view text, std::size_t from, bool isKnownUtf8) const {
    if (!code || from > text.size()) return {};
    const auto* compiled = static_cast<const pcre2_code*>(code.get());
    const std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)> data(
        pcre2_match_data_create_from_pattern(compiled, nullptr), &pcre2_match_data_free);
    const int count = pcre2_match(compiled, Bytes(text), text.size(), from,
                                  isKnownUtf8 ? PCRE2_NO_UTF_CHECK : 0, data.get(), Limits());
    if (count < 0) {
        if (count != PCRE2_ERROR_NOMATCH) Log::Warning("Regex search aborted: {}", Describe(count));
        return {};
    }
    const std::size_t* offsets = pcre2_get_ovector_pointer(data.get());
    Match match;
    match.position = offsets[0];
    match.groups.resize(pcre2_get_ovector_count(data.get()));
    for (std::size_t i = 0; i < match.groups.size(); ++i) {
        const std::size_t begin = offsets[i * 2];
        const std::size_t end = offsets[i * 2 + 1];
        const bool tookPart = begin != PCRE2_UNSET && begin <= end;
        if (tookPart) match.groups[i] = text.substr(begin, end - begin);
    }
    return match;
}

std::vector<Regex::Match> Regex::FindAll(std::string_view text) const {
    std::vector<Match> all;
    std::size_t from = 0;
    std::size_t lastEnd = 0;
    const auto start = std::chrono::steady_clock::now();
    // Only the first search has to check that the text is UTF-8.
    while (auto match = Search(text, from, from > 0)) {
        if (std::chrono::steady_clock::now() - start > MaxTime) {
            Log::Warning("Regex search aborted after {} matches: it takes too long", all.size());
            break;
        }
        const std::size_t end = match->position + match->Text().size();
        // The next search starts where the match ends. It would find an empty match again, and also one that
        // \K has moved back before `from`, so it then starts a character later. A start past the text ends
        // the loop.
        const bool wouldRepeat = match->Text().empty() || end <= from;
        from = wouldRepeat ? NextLetter(text, std::max(from, end)) : end;
        // Because of \K, a match may also begin before the previous one has ended. Ignore it then.
        if (match->position < lastEnd) continue;
        lastEnd = end;
        all.push_back(std::move(*match));
    }
    return all;
}

std::string Regex::Replace(std::string_view text,
                           const std::function<std::string(const Match&)>& with) const {
    std::string replaced;
    std::size_t copied = 0;
    for (const Match& match : FindAll(text)) {
        replaced.append(text, copied, match.position - copied).append(with(match));
        copied = match.position + match.Text().size();
    }
    return replaced.append(text, copied);
}
