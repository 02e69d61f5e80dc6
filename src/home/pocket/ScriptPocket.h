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

/// A page that the server sends as a Lua program. It shows the strongest card combos, Vexos for sale that
/// have these cards, and the player's wallet. The program only builds the page's elements (see PocketPage);
/// this class defines what the buttons do, by their ids. Before money is moved, the client asks the player in
/// its own words.
///
///     ScriptPocket::Instance()->SetCollapsed(false);
class ScriptPocket : public SingletonComponent<ScriptPocket> {
public:
    /// Gets whether the player confirmed the page, and the form's data, or null if the player cancelled.
    using AnswerCallback = Callback<bool, const Json&>;

    /// Closes the page, or opens it if `collapsed` is false. At home, it covers all other screens.
    void SetCollapsed(bool collapsed);
    void SwitchCollapse() { SetCollapsed(!isCollapsed); }
    void CleanAll();
    /// Called when the view that contains the page has closed.
    void OnContainerClosed();
    void ShowWikiPage() { SetUpPopup("showWiki", Json::Object()); }
    /// Runs the program and then its function `handle`, which finds `data` in the variable initData.
    void SetUpPopup(const std::string& handle, const Json& data, AnswerCallback answered = {});

    /// Runs a program and then its function `handle`, if given. Returns false and logs the reason if the
    /// program is invalid, fails, takes too long or exceeds a limit.
    bool ExecuteCode(const std::string& source, const Json& initData, const std::string& handle = {});

    /// The id of the button that was pressed last.
    const std::string& GetLastAction() const { return lastAction; }

    // Called by programs. These return null if there is no wallet, or no card with this id.
    Json OrvoGetIdentity() const;
    Json OrvoGetCardName(const std::string& cardId) const;

protected:
    void InitManager() override;

private:
    Task<> RunPopup(std::string handle, Json data);
    void RunAgainIfJustOpened();
    /// Loads the program. Returns false if it is being loaded already, if the player has closed the page
    /// meanwhile, or after an error, which the player is told about.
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
    Task<> RefreshBalances(bool hasJustOpened = false);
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
    int closeCount = 0; ///< how often the page was closed, so that tasks notice it
    AnswerCallback onAnswered;
    Json formValue;
    std::string lastAction;
    int lastComboRow = -1;
    int lastFighter = -1;
};
