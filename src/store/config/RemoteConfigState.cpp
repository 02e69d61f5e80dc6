/*
 * Turns the remote configuration's JSON into a state that is constant once it is shared. Read
 * fills the fields, accepting numbers and bools in quotes, and then removes endpoints whose
 * addresses aren't acceptable. The getters run on the finished state and replace an empty
 * endpoint: GamePrefix with the matchmaker's address, EndpointOrDefault with the built-in service
 * of the same name.
 */
#include "store/config/RemoteConfigState.h"

#include "app/Main.h"
#include "app/constants/GameConstants.h"
#include "app/util/JsonUtil.h"
#include "config/Services.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "engine/net/Address.h"

REFLECT(RemoteConfigState) {
    FIELDS(appVersion, overrideFields, endpoints, dlcLinks, dlcLinksTak, customLayouts, config);
}

/// Reads a number or a bool that may be written as a string. An invalid value keeps the default.
template <class T>
static JsonRecord::Converter FromText() {
    // JSON knows only lower-case true and false, so " True " is trimmed and lowered before it is
    // parsed. In the same way, "12" becomes the number 12.
    const auto read = [](void* value, const Json& from) {
        // Accepts quoted values, such as "True".
        const Json parsed = from.IsText() ? Json::Parse(Letters::Lower(Letters::Trim(from.Text()))) : from;
        // Other kinds of values, such as objects and lists, are refused before Fill sees them.
        if (!parsed.IsNumber() && !parsed.IsBool()) return false;
        return JsonRecord::Fill(*static_cast<T*>(value), parsed);
    };
    // The type limits the converter to fields of type T, on which the cast from void* depends.
    return {.type = TypeOf<T>(), .read = read};
}

std::shared_ptr<const RemoteConfigState> RemoteConfigState::Read(const Json& file) {
    static const JsonRecord::Converter converters[] = {
        FromText<bool>(), FromText<int>(), FromText<std::int64_t>(), FromText<float>(), FromText<double>()};
    const auto state = std::make_shared<RemoteConfigState>();
    // The caller gets null instead of a partly filled state.
    if (!JsonRecord::Fill(*state, file, {.converters = converters})) return nullptr;
    // This has to happen here, because callers can only read the state.
    state->DropUnsafeEndpoints();
    return state;
}

void RemoteConfigState::DropUnsafeEndpoints() {
    for (const char* name :
         {"matchMakerPrefix", "statePrefix", "teamPrefix", "rewardPrefix", "seasonPrefix", "statsPrefix",
          "tiravoPrefix", "sandboxUrl", "dataTrackingPrefix", "overrideRemoteConfigUrl"}) {
        const std::string& text = endpoints[name].Text();
        const auto address = Address::Parse(text);
        // Unencrypted addresses are accepted only if they lead to this device.
        const bool isSafe = address && (address->IsTls() || address->IsLoopback());
        if (text.empty() || isSafe) continue;
        Log::Error("Ignored {} from the remote configuration: {} isn't a safe address", name, text);
        // Removing the entry makes the getters use their fallback. It comes after the log message,
        // since `text` may refer to the entry.
        endpoints.Remove(name);
    }
}

// An odd build number alone isn't enough: build 7 gets dlcLinksTak only if that is an object with
// entries, and dlcLinks otherwise.
const Json& RemoteConfigState::GetDlcLinks() const {
    // Builds with an odd number test new content first.
    const bool isTak =
        GameConstants::BuildNumber % 2 == 1 && dlcLinksTak.IsObject() && dlcLinksTak.Count() > 0;
    Main::LogWarning("dlcLinks config {}", isTak ? "Tak" : "Tik");
    if (isTak) Main::LogWarning("dlcLinks: {}", dlcLinksTak.Count());
    return isTak ? dlcLinksTak : dlcLinks;
}

// The result is a reference, so it mustn't be kept longer than this state.
const std::string& RemoteConfigState::GamePrefix(const char* name) const {
    const std::string& endpoint = endpoints[name].Text();
    return endpoint.empty() ? MatchMakerPrefix() : endpoint;
}

std::string RemoteConfigState::EndpointOrDefault(const char* name) const {
    const std::string& endpoint = endpoints[name].Text();
    return endpoint.empty() ? Services::Get(name) : endpoint;
}

int RemoteConfigState::Number(const char* name) const {
    return JsonUtil::GetInt(overrideFields, name);
}

bool RemoteConfigState::Switch(const char* name) const {
    return JsonUtil::GetBool(overrideFields, name);
}

std::string RemoteConfigState::CustomLayoutsUrl() const {
    // Without the root address or the layout's id, the result is empty rather than an incomplete
    // address.
    if (RemoteConfigRootUrl().empty() || CustomLayoutId().empty()) return {};
    return RemoteConfigRootUrl() + "/custom-layouts/" + Address::EscapePathPart(CustomLayoutId());
}
