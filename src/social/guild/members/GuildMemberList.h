#pragma once

#include "social/guild/GuildService.h"
#include "ui/framework/UIManager.h"

#include <string>
#include <vector>

class EntryList;
class GuildMemberSorter;
class GuildMemberView;
class InputField;

/// The members of a guild, however many: read, kept in line with the store, sorted and found by name. All
/// screens that list them have it. The columns and what else a row shows are theirs; what a player does with
/// a member belongs to the member's id, since rows are refilled.
///
///     <use layout="views/Components/GuildMemberList" id="members" entry-template="entryTemplate">
///       <rect id="tmpSorts"> <use layout="views/Components/GuildMemberColumn" id="GP" …/> </rect>
///     </use>
///     <use layout="views/Components/GuildMember" id="entryTemplate" …> … </use>
///
///     members->onRowFilled.Add(this, &GuildTreasuryView::ShowRow);
///     members->Setup();
class GuildMemberList : public Component {
public:
    /// Shows a guild's members; without an id those of the player's own.
    void Setup(const std::string& ofGuild = "");
    /// Reads them anew, and whether the player is still one of them.
    void Refresh();
    /// For what `onRowFilled` shows.
    void Fill();

    const std::string& GetGuildId() const { return guildId; }
    /// All, in their order.
    const std::vector<GuildMember>& GetAll() const { return all; }
    /// Those whom the search leaves.
    const std::vector<GuildMember>& GetShown() const { return shown; }
    /// None for who isn't a member any more.
    const GuildMember* Find(const std::string& clientID) const;
    int GetRank(const std::string& clientID) const;

    /// The question closes when the member leaves.
    void Ask(const std::string& clientID, const std::string& title, const std::string& text,
             const PopupOptions& options, Callback<> onConfirmed);

    /// A row shows a member; now for the rest of it.
    Event<GuildMemberView*> onRowFilled;
    Event<GuildMemberView*> onClick;
    /// They were sorted anew, also by the player.
    Event<> onSorted;
    /// Somebody came, left or changed.
    Event<> onChanged;
    /// The player's own row comes first.
    bool beginsWithMe = false;

protected:
    void OnFirstFrame() override;
    /// Since it was last seen, some may have gone.
    void OnEnabled() override { Fill(); }

private:
    friend Reflection;

    void LoadMembers(FetchMode mode);
    void FindMyGuild();
    void OnMembersLoaded(const std::string& ofGuild, const GuildService::Members& members);
    void OnMembersChanged();
    void OnNamesChanged();
    /// Whether names say who is shown, and where.
    bool DependsOnNames() const;
    std::vector<GuildMember> GetSortedMembers() const;
    void ShowRow(GuildMemberView& row, const GuildMember& member);
    std::string GetKeyword() const;

    /// On the same object.
    Ref<GuildMemberSorter> sorter;
    Ref<InputField> inputSearch;
    Ref<EntryList> list;

    std::string guildId;
    bool isStarted = false;
    bool isReading = false;
    /// What was known before it was last read.
    Date previousUpdate;
    std::vector<GuildMember> all;
    std::vector<GuildMember> shown;

    Ref<BaseUIView> question;
    std::string questionedMember;
};
