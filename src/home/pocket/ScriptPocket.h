#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Task.h"
#include "engine/data/Json.h"
#include "engine/script/ScriptHost.h"
#include "home/pocket/DuviCombos.h"
#include "home/pocket/PocketMarket.h"
#include "home/pocket/PocketPage.h"

#include <optional>
#include <string>

/// A page that the server writes as a small program: the strongest combos of cards, Vexos for sale that have
/// them, and the player's wallet. The program builds all that is seen (PocketPage) from what it may read;
/// what a press of its buttons does stands here, by their ids, and is asked for in our own words where it
/// moves money.
///
///     ScriptPocket::Instance()->SetCollapsed(false);
class ScriptPocket : public SingletonComponent<ScriptPocket> {
public:
    /// How the page was answered, and with what.
    using AnswerCallback = Callback<bool, const Json&>;

    /// At home, the page lies over all screens until it collapses.
    void SetCollapsed(bool collapsed);
    void SwitchCollapse() { SetCollapsed(!isCollapsed); }
    void CleanAll();
    /// The player has closed what the page lay in.
    void OnContainerClosed();
    void ShowWikiPage() { SetUpPopup("showWiki", Json::Object()); }
    /// Runs the program, and in it the function of that name, which finds the texts of `data` in "initData".
    void SetUpPopup(const std::string& handle, const Json& data, AnswerCallback answered = {});

    /// Runs a program, and then its function of that name. False, with the reason in the log, when it is no
    /// program, or one that fails, has no end or wants too much.
    bool ExecuteCode(const std::string& source, const Json& initData, const std::string& handle = {});

    /// The button that was pressed last.
    const std::string& GetLastAction() const { return lastAction; }

    // Each is null when there is none.
    Json OrvoGetIdentity() const;
    Json OrvoGetCardName(const std::string& cardId) const;

protected:
    void InitManager() override;

private:
    Task<> RunPopup(std::string handle, Json data);
    /// False when there is none now, and the player knows why, or when he has left.
    Task<bool> LoadLayout();
    void ShowContainer();
    void HideContainer();
    void ShowFailure() const;

    void OnButtonClicked(const std::string& id);
    void OnTabGroupClicked(const std::string& group, const std::string& tab);
    void AnswerPage(bool isOk);
    void FollowLink(const std::string& target);
    void PlayReplay(const std::string& id);
    void FindSimilar(const std::string& id);
    Task<> Search(std::vector<std::string> cards);
    void StopSearch();
    void Buy(const std::string& id);
    void OnBought(const std::string& state, const VexoBrief& vexo) const;
    void OpenWithdrawal(const std::string& token);
    void Withdraw(const std::string& token);
    Task<> RefreshBalances(bool isOpening);
    void CopyIdentity() const;
    void SetOffersVisible(bool isVisible);

    PocketPage page;
    std::optional<DuviCombos> combos;
    PocketMarket market;
    std::optional<ScriptHost> interpreter;

    std::string layoutData;
    bool isLoading = false;
    bool isCollapsed = true;
    bool needsSecondRun = false;
    int closeCount = 0; ///< Counts how often the page has gone.
    AnswerCallback onAnswered;
    Json formValue;
    std::string lastAction;
    int lastComboRow = -1;
    int lastFighter = -1;
};
