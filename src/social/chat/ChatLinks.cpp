/*
 * Sends each kind of chat link to its target: tags beginning with "@" lead to a Vexo or a guild
 * member's profile, and web addresses to a popup that asks first. OpenVexo has to request the
 * genes before it can show anything, so the rest of its work happens in a callback.
 */
#include "social/chat/ChatLinks.h"

#include "app/kit/Locator.h"
#include "app/text/RichText.h"
#include "config/ViewNames.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/data/Letters.h"
#include "localization/LocText.h"
#include "models/creatures/GenesData.h"
#include "social/chat/ChatTextHelper.h"
#include "social/guild/GuildService.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/MyVexosArgs.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/people/ProfileViewData.h"
#include "ui/widgets/texts/LinkOpener.h"

#include <algorithm>

namespace ChatLinks {

static void OpenMention(const std::string& mention) {
    // Checked before the members, or the Vexo's number would be looked up as a player's short id.
    if (const auto vexoId = ChatTextHelper::ReadNumber(mention, "@Vexo#")) return OpenVexo(*vexoId);
    const std::size_t hash = mention.find('#');
    // "@Ann#1A2b" gives "1a2b". The first '#' is the separator, because ChatComposer removes that
    // character from the names it offers. A tag without one is compared as a whole.
    const std::string shortId = Letters::Lower(hash == mention.npos ? mention : mention.substr(hash + 1));
    const auto members = GameServerAPI::Store()->GetAllGuildMembers()->Get(GuildService::MyGuild().guildID);
    const auto isMeant = [&](const GuildMember& one) {
        return ChatTextHelper::ShortId(one.clientID) == shortId;
    };
    const auto member = std::ranges::find_if(members->items, isMeant);
    if (member != members->items.end()) return OpenProfile(member->clientID);
    ToastHelper::Show(LocText::Get("locid.chat.mention.nobody", "This player isn't in the guild."));
}

static void OpenAddressIfConfirmed(const std::string& address) {
    static constexpr LocText::Text question{"locid.chat.link.msg", "Do you want to open this link?"},
        open{"locid.chat.link.open", "Open"};
    constexpr std::size_t longest = 100;
    const std::string_view shown = Letters::Utf16Substring(address, 0, longest);
    // Both sizes are in bytes, so they differ exactly when the address has been cut at 100 UTF-16
    // units.
    const std::string ellipsis = shown.size() < address.size() ? "…" : "";
    // Tags are removed so that the address can't change how the popup's text looks.
    const std::string message = question() + "\n" + RichText::StripTags(shown) + ellipsis;
    // The answer comes after this function has returned, so the lambda owns a copy. It opens the
    // whole address, not the shortened one.
    const auto onAnswer = [address](bool isSure) {
        if (isSure) LinkOpener::GotoPath(address);
    };
    UIManager::Instance()->ShowConfirmPopup(LocText::Warning(), message, onAnswer, {.confirmText = open()});
}

void Open(const std::string& link) {
    if (link.starts_with('@')) return OpenMention(link);
    if (link.starts_with("http://") || link.starts_with("https://")) OpenAddressIfConfirmed(link);
}

void OpenVexo(int id) {
    constexpr const char* tag = "load_vexo";
    static constexpr LocText::Text failed{"locid.chat.vexo.failed", "Can not load genes for Vexo #{N}"};
    // Remembers the page in front at the time of the click, to compare when the genes arrive.
    const Ref<BaseUIView> page = UIManager::Instance()->GetFront();
    const auto onGenes = [id, page](const WideInt&) {
        // Comes before the checks, so that the loading display also ends when nothing is opened.
        UIManager::Instance()->HideLoading(tag);
        const auto vexo = GameServerAPI::Store()->GetGenes()->GetVexoData(id);
        if (!vexo) return ToastHelper::Show(failed({id}));
        // Don't cover a page that another link has opened meanwhile.
        if (page && !page->IsActive()) return;
        UIManager::Instance()->Show(ViewNames::MyVexos, {.initData = MyVexosArgs{.vexos = {*vexo}}});
    };
    // Shown before the request, so that HideLoading can't come first even if the genes are there
    // at once.
    UIManager::Instance()->ShowLoading(tag);
    Locator<GenesFetcher>::Instance()->RequestGenes(id, onGenes);
}

void OpenProfile(const std::string& userId) {
    UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{userId}});
}

} // namespace ChatLinks
