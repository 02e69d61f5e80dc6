#pragma once

#include "engine/ui/TextLinks.h"

#include <string>
#include <string_view>
#include <vector>

/// Opens the links of the label on the same object.
class LinkOpener : public TextLinks {
public:
    /// Opens the target of a link in a text, a banner or a server's news: one of the client's own deep links,
    /// a web page, or screens with arguments, such as "NewUI/Shop(gems, 2); Home/MailBox()". Throws
    /// std::out_of_range if a screen lacks brackets. The screens before it are open by then.
    static void GotoPath(const std::string& path);
    /// The names of the screens that GotoPath would open.
    static std::vector<std::string> FindViewNames(std::string_view path);

protected:
    void OnCreated() override;
};
