#pragma once

#include "engine/core/SceneObject.h"
#include "models/social/AllGuildMembersData.h"

#include <string>
#include <utility>
#include <vector>

class Button;

/// What members are sorted by. Those that say nothing about them leave the guild's own order.
enum class GuildMemberSortMode { None, Name, CP, GP, Donate, DonationIn, DonationOut, AssignedCount };

/// The heads of a member list's columns. Each is called by what it sorts by; touched once more, it turns the
/// order round. Its colour and its arrow tell how the list is sorted.
class GuildMemberSorter : public Component {
public:
    void Sort(std::vector<GuildMember>& members) const;
    GuildMemberSortMode GetMode() const { return sortMode; }

    /// The player wants another order.
    Event<> onChanged;
    /// The one whose gifts count.
    std::string currency;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    /// Texts for names, numbers for all else.
    using SortKey = std::pair<std::string, int>;
    SortKey GetSortKey(const GuildMember& member) const;
    void OnClickSort(const Button& head);
    void UpdateTexts();

    std::vector<Ref<Button>> tmpSorts;
    GuildMemberSortMode sortMode = GuildMemberSortMode::GP;
    bool ascending = false;

    Color normal;
    Color blue; ///< Of the head by which the list is sorted upwards.
    Color red;  ///< The same downwards.
};
