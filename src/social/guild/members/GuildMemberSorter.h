#pragma once

#include "engine/core/SceneObject.h"
#include "models/social/AllGuildMembersData.h"

#include <string>
#include <utility>
#include <vector>

class Button;

/// The values by which members can be sorted. None and Donate keep the guild's own order.
enum class GuildMemberSortMode { None, Name, CP, GP, Donate, DonationIn, DonationOut, AssignedCount };

/// The column headers of a member list. A header's object is named after its GuildMemberSortMode. A tap sorts
/// by that column, and a second one reverses the order, which the colour and the arrow show.
class GuildMemberSorter : public Component {
public:
    void Sort(std::vector<GuildMember>& members) const;
    GuildMemberSortMode GetMode() const { return sortMode; }

    /// The player has changed the order.
    Event<> onChanged;
    /// The currency of the donations to sort by.
    std::string currency;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    /// A text for names, or a number for everything else.
    using SortKey = std::pair<std::string, int>;
    SortKey GetSortKey(const GuildMember& member) const;
    void OnClickSort(const Button& head);
    void UpdateTexts();

    std::vector<Ref<Button>> tmpSorts;
    GuildMemberSortMode sortMode = GuildMemberSortMode::GP;
    bool ascending = false;

    Color normal;
    Color blue; ///< the current header in ascending order
    Color red;  ///< the current header in descending order
};
