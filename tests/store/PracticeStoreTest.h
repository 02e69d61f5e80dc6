/*
 * Redirects the service addresses to a practice server and takes the store through a full login
 * before a derived test's body runs. The addresses have to be set first, since signing in already
 * sends its requests there. SignIn() chains its answers: the captcha's token goes into the e-mail
 * login, and the account token which that leaves in the store goes into the final login.
 */
#pragma once

#include "PracticeServer.h"
#include "StoreTest.h"
#include "config/Services.h"
#include "engine/data/Hash.h"
#include "engine/data/Json.h"
#include "models/LoginData.h"
#include "store/actions/AccountActions.h"

/// A store that is connected to a practice server and signed in as Mila.
class PracticeStoreTest : public StoreTest {
protected:
    static inline const std::string mila = "0x0000000000000000000000000000000000000a11";
    static inline const std::string otto = "0x0000000000000000000000000000000000000b22";

    PracticeStoreTest() {
        using namespace EnvironmentConfig;
        Services::SetServer(server.Address());
        MatchMakerPrefix = TeamPrefix = StatePrefix = StatsPrefix = server.Address() + "/v1";
        GraphQLPrefix = server.Address() + "/graphql-server/graphql";
        TiravoPrefix = server.Address() + "/v2";
        DataTrackingPrefix = server.Address() + "/tracking";
        AppVersionUri = server.Address() + "/content/maintenance.json?r=[random]";
        SignIn("player@practice.test");
    }
    ~PracticeStoreTest() override { Services::SetServer(""); }

    void SignIn(const std::string& email) {
        const Json asked = Json::Parse(server.Ask("/captcha-srv/check", "{}").body);
        const Json solved = Json::Parse(
            server
                .Ask("/captcha-srv/submit", Json{{"id", asked["id"]}, {"result", asked["solution"]}}.ToText())
                .body);
        const ActionPtr login = Finish(
            StoreActions::LoginByEmail(email, Hash::Hex(Hash::Sha256("practice")), solved["token"].Text()));
        // An error is taken as the demand for a second factor, whose token is in the refusal's
        // details.
        if (login->error) {
            const Json refusal = Json::Parse(login->error->json.value_or(""));
            Finish(StoreActions::Verify2FA("246810", refusal["details"]["mfaToken"].Text()));
        }
        Finish(StoreActions::LoginByAccountToken(State().GetLoginData()->accountToken));
    }

    static const StoreState& State() { return *GameServerAPI::Store(); }

    // Exists before the constructor's body asks for its address, and is gone before ~StoreTest()
    // shuts the frames down.
    PracticeServer server;
};
