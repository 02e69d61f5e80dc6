/*
 * Sorts guild members by a chosen column and marks that column's header. A click on a header
 * changes the mode or the direction in OnClickSort, which updates the headers and raises
 * onChanged. GuildMemberList then fills its rows again and calls Sort. GetSortKey gives all modes
 * the same kind of key, so that one comparison serves them all.
 */
#include "social/guild/members/GuildMemberSorter.h"

#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "models/economy/PlayerCurrencyCache.h"
#include "social/guild/members/GuildMemberView.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"

#include <algorithm>
#include <functional>

// These names must match the names of the header objects, since OnClickSort and UpdateTexts
// compare them as text.
REFLECT(GuildMemberSortMode) {
    VALUES(None, Name, CP, GP, Donate, DonationIn, DonationOut, AssignedCount);
}
REFLECT(GuildMemberSorter, Component) {
    FIELDS(tmpSorts, sortMode, ascending, currency, normal, blue, red);
}

void GuildMemberSorter::OnCreated() {
    for (Button* head : tmpSorts) {
        if (head) head->onClick.Add({this, [this, head] { OnClickSort(*head); }});
    }
    UpdateTexts();
}

void GuildMemberSorter::Sort(std::vector<GuildMember>& members) const {
    // Calculates each member's key only once, since that takes a lookup.
    std::vector<std::pair<SortKey, GuildMember>> entries;
    for (GuildMember& member : members) {
        SortKey key = GetSortKey(member);
        // Leaves a moved-from member in the vector. The transform below writes the sorted members
        // back into the same places.
        entries.emplace_back(std::move(key), std::move(member));
    }
    // Turns the comparison around instead of reversing the result, so members with equal keys keep
    // their order both ways. If A, B and C have 50, 80 and 50, ascending gives A, C, B and
    // descending B, A, C.
    const auto before = [this](const SortKey& a, const SortKey& b) { return ascending ? a < b : a > b; };
    std::ranges::stable_sort(entries, before, &std::pair<SortKey, GuildMember>::first);
    std::ranges::transform(entries, members.begin(), [](auto& entry) { return std::move(entry.second); });
}

GuildMemberSorter::SortKey GuildMemberSorter::GetSortKey(const GuildMember& member) const {
    // A function, so that only the two donation modes pay for the lookup.
    const auto gifts = [&] {
        return GameServerAPI::Store()->GetGuildDonations()->Get(member.clientID, currency);
    };
    // Within a mode, one half of the key is the same for all members, so the other half decides.
    // Names are in upper case to ignore case. In the default case all keys are equal, and the
    // stable sort leaves the order as it was.
    switch (sortMode) {
    case GuildMemberSortMode::Name:
        return {Letters::Upper(GameProfileStateCache::GetProfileNameSync(member.clientID)), 0};
    case GuildMemberSortMode::CP:
        return {"", member.cp};
    case GuildMemberSortMode::GP:
        return {"", member.gp};
    case GuildMemberSortMode::DonationIn:
        return {"", gifts().txIn};
    case GuildMemberSortMode::DonationOut:
        return {"", gifts().txOut};
    case GuildMemberSortMode::AssignedCount:
        return {"", GuildMemberView::CountAssignedVexos(member.clientID)};
    default:
        return {};
    }
}

void GuildMemberSorter::OnClickSort(const Button& head) {
    // Each header's object is named after the mode that it selects.
    GuildMemberSortMode wanted = GuildMemberSortMode::None;
    const bool isMode = TypeOf<GuildMemberSortMode>().FromText(&wanted, head.GetObject()->name);
    if (!isMode) return;
    // Only a click on the current header turns the direction around. Going from GP, ascending, to
    // CP stays ascending, and a second click on CP makes it descending.
    if (wanted == sortMode) ascending = !ascending;
    sortMode = wanted;
    UpdateTexts();
    onChanged();
}

void GuildMemberSorter::UpdateTexts() {
    const std::string current = TypeOf<GuildMemberSortMode>().ToText(&sortMode);
    const Color& directionColor = ascending ? blue : red;
    for (const Ref<Button>& head : tmpSorts) {
        if (!head) continue; // removed by the remote configuration
        const bool isCurrent = head->GetObject()->name == current;
        Inside<Label>(*head).SetColor(isCurrent ? directionColor : normal);
        // The arrows of the other columns are inactive. Without this, an arrow that was hidden
        // once wouldn't be found and shown again.
        constexpr bool withInactive = true;
        auto* arrow = head->GetComponentInChildren<Image>(withInactive);
        if (!arrow) continue;
        arrow->GetObject()->SetActive(isCurrent);
        arrow->SetColor(directionColor);
        arrow->GetTransform()->SetLocalScale({1, ascending ? -1.0f : 1.0f});
    }
}
