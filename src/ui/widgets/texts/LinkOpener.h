#pragma once

#include "engine/ui/TextLinks.h"

#include <string>
#include <string_view>
#include <vector>

/// Opens the links of the label on the same object.
class LinkOpener : public TextLinks {
public:
    /// Opens what a link of a text, a banner or a server's news leads to: a link of the client's own, a web
    /// page, or screens with their arguments, "NewUI/Shop(gems, 2); Home/MailBox()". Throws std::out_of_range
    /// at a screen without brackets; those before it are open then.
    static void GotoPath(const std::string& path);
    /// The names of the screens that it would open.
    static std::vector<std::string> FindViews(std::string_view path);

protected:
    void OnCreated() override;
};
