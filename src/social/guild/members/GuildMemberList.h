#pragma once

#include "social/guild/GuildService.h"
#include "ui/framework/UIManager.h"

#include <string>
#include <vector>

class EntryList;
class GuildMemberSorter;
class GuildMemberView;
class InputField;

/// The members of a guild, for all screens that list them: loads every page, updates when the store changes,
/// sorts and searches. The screens define the columns and fill the rest of each row. Rows are reused, so
/// store data about a member by the member's id, not in the row.
///
///     <use layout="views/Components/GuildMemberList" id="members" entry-template="entryTemplate">
///       <rect id="tmpSorts"> <use layout="views/Components/GuildMemberColumn" id="GP" …/> </rect>
///     </use>
///     <use layout="views/Components/GuildMember" id="entryTemplate" …> … </use>
///
///     members->onRowFilled.Add(this, &GuildTreasuryView::FillRow);
///     members->Setup();
class GuildMemberList : public Component {
public:
    /// Shows the members of this guild, or of the player's own if the id is empty.
    void Setup(const std::string& ofGuild = "");
    /// Loads the members again, and checks whether the player is still one of them.
    void Refresh();
    /// Sorts, searches and fills the rows again. Call this if what `onRowFilled` shows has changed.
    void Fill();

    const std::string& GetGuildId() const { return guildId; }
    /// All members, as sorted in the list.
    const std::vector<GuildMember>& GetAll() const { return all; }
    /// The members that match the search.
    const std::vector<GuildMember>& GetShown() const { return shown; }
    /// Null if the player isn't a member, or has left.
    const GuildMember* Find(const std::string& clientID) const;
    int GetRank(const std::string& clientID) const;

    /// Asks the player to confirm something about a member. The question closes if the member leaves.
    void Ask(const std::string& clientID, const std::string& title, const std::string& text,
             const PopupOptions& options, Callback<> onConfirmed);

    /// A row was filled with a member. Listeners fill in the rest.
    Event<GuildMemberView*> onRowFilled;
    Event<GuildMemberView*> onClick;
    /// The rows were sorted and filtered again.
    Event<> onSorted;
    /// The members in the store have changed.
    Event<> onChanged;
    /// Whether the player's own row is always first.
    bool beginsWithMe = false;

protected:
    void OnFirstFrame() override;
    /// Members may have left while the list was hidden.
    void OnEnabled() override { Fill(); }

private:
    friend Reflection;

    void LoadMembers(FetchMode mode);
    void FindMyGuild();
    void OnMembersLoaded(const std::string& ofGuild, const GuildService::Members& members);
    void OnMembersChanged();
    void OnNamesChanged();
    /// Whether the order or the search depends on names.
    bool DependsOnNames() const;
    std::vector<GuildMember> GetSortedMembers() const;
    void ShowRow(GuildMemberView& row, const GuildMember& member);
    std::string GetKeyword() const;

    /// The component on the same object.
    Ref<GuildMemberSorter> sorter;
    Ref<InputField> inputSearch;
    Ref<EntryList> list;

    std::string guildId;
    bool isStarted = false;
    bool isReading = false;
    /// The date of the copy that was in the store before the current request. If it is still the same
    /// afterwards, the request has failed.
    Date previousUpdate;
    std::vector<GuildMember> all;
    std::vector<GuildMember> shown;

    Ref<BaseUIView> question;
    std::string questionedMember;
};
