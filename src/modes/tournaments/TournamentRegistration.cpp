/*
 * Carries one registration from the player's tap to the server's answer. Register remembers the
 * tournament, then submits an empty password at once or, for a private tournament, opens a prompt
 * whose button leads to the same Submit. A refusal there returns to AskPassword, so the player can
 * try again until it works or the prompt is closed. The tournament and the last password stay in
 * members, because prompt and server answer later.
 */
#include "modes/tournaments/TournamentRegistration.h"

#include "app/text/RichText.h"
#include "config/ViewNames.h"
#include "engine/data/Letters.h"
#include "localization/texts/TournamentTexts.h"
#include "modes/tournaments/TournamentService.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/CommonPromt.h"

void TournamentRegistration::Register(const Tournament& wanted) {
    // The members describe a single attempt, so a new one must not overwrite them while a request
    // is running.
    if (change.IsBusy()) return;
    tournament = wanted;
    password.clear();
    if (tournament.type == TourType::Private) {
        AskPassword();
    } else {
        const std::string noPassword;
        Submit(noPassword);
    }
}

void TournamentRegistration::AskPassword(const std::string& warning) {
    using namespace LocText::Tournament;
    static constexpr LocText::Text placeholder{"locid.tour.password", "Enter password..."};
    const CommonPromtData question{
        .closable = true,
        .hideOnSubmit = false,
        .title = JoinPrivate(),
        .message = Letters::Replace(JoinPrivateMessage(), "{n}", RichText::StripTags(tournament.name)),
        .warning = warning,
        .button = Join(),
        .defaultValue = password,
        .placeholder = placeholder(),
        .onSubmit = {this, &TournamentRegistration::Submit}};
    // After a refusal the prompt is still open, so it's filled again with the warning and the last
    // password instead of being shown twice.
    if (prompt && prompt->IsOpen()) return prompt->Setup(question);
    prompt = dynamic_cast<CommonPromt*>(
        UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = question}));
}

void TournamentRegistration::Submit(const std::string& typed) {
    password = typed;
    const auto reread = [id = tournament.id] { return StoreActions::Tour_GetDetail(id); };
    const auto onDone = [this] {
        if (prompt && prompt->IsOpen()) prompt->Hide();
    };
    // After a lost response, the player may be registered all the same. If not, there may be no place left,
    // so read the tournament again.
    const auto onFailed = [=, this] {
        if (TournamentService::IsJoined(tournament.id)) return onDone();
        GameServerAPI::Dispatch(reread());
    };
    Callback<const std::string&> onRefused; // if set, it gets all refusals instead of onFailed
    // Without a password to correct, a refusal is handled by onFailed.
    if (tournament.type == TourType::Private) {
        const auto askAgain = [=, this](const std::string& refusal) {
            AskPassword(refusal);
            GameServerAPI::Dispatch(reread());
        };
        onRefused = {this, askAgain};
    }
    change.Send({StoreActions::Tour_Register(tournament.id, typed)}, {this, onDone},
                {.reread = reread, .onFailed = {this, onFailed}, .onRefused = onRefused});
}
