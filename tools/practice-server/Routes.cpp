#include "Routes.h"

#include <boost/json.hpp>

#include <algorithm>
#include <optional>

namespace {

/// Returns the parts of the path that match the stars of the pattern; nullopt if the path doesn't match.
std::optional<std::vector<std::string>> Match(std::string_view pattern, std::string_view path) {
    std::vector<std::string> parameters;
    for (;;) {
        // Up to the next star, both must be equal.
        const size_t star = pattern.find('*');
        if (path.substr(0, star) != pattern.substr(0, star)) return {};
        if (star == std::string_view::npos) return parameters;
        path.remove_prefix(star);
        pattern.remove_prefix(star + 1);
        if (pattern == "*") { // "**" at the end matches the rest of the path, with its slashes
            parameters.emplace_back(path);
            return parameters;
        }
        // Any other star matches a text without slashes, up to the fixed text behind the star. In
        // "/towers/*/floors/*.json", these are "/floors/" and ".json".
        const std::string_view fixedText = pattern.substr(0, pattern.find('*'));
        const size_t end = fixedText.empty() ? path.size() : path.find(fixedText);
        const std::string_view part = path.substr(0, end);
        if (end == std::string_view::npos || part.empty() || part.find('/') != std::string_view::npos)
            return {};
        parameters.emplace_back(part);
        path.remove_prefix(end);
    }
}

bool HasStars(const std::string& path) {
    return path.find('*') != std::string::npos;
}

} // namespace

void Routes::On(std::string method, std::string path, Handler handler) {
    const auto place = HasStars(path) ? routes.end() : std::ranges::find_if(routes, HasStars, &Route::path);
    routes.insert(place, {std::move(method), std::move(path), std::move(handler)});
}

Response Routes::Handle(Request request) const {
    try {
        if (beforeEach) beforeEach();
        for (const Route& route : routes) { // those without stars come first
            if (route.method != request.method) continue;
            const auto parameters = Match(route.path, request.path);
            if (!parameters) continue;
            request.pathParameters = *parameters;
            return route.handler(request);
        }
        return GameError(404, 404000, "The practice server has nothing at " + request.path).response;
    } catch (const RequestError& error) {
        return error.response;
    } catch (const std::exception& error) { // for instance, a member of the body has a wrong type
        return GameError(400, 400000, error.what()).response;
    }
}
