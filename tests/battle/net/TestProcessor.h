/*
 * Lets tests feed a BattleDataProcessor by hand: what they append to the queue is handed out in
 * order, one message per call, and an empty queue means that nothing has arrived yet. The fixture
 * provides the cards through global locators while a test runs.
 */
#pragma once

#include "ProjectFiles.h"
#include "app/kit/Locator.h"
#include "battle/net/BattleDataProcessor.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Frame.h"
#include "engine/core/Resources.h"

#include <gmock/gmock.h>

#include <deque>

/// Plays the messages that a test puts into `messages`.
class TestProcessor : public BattleDataProcessor {
public:
    std::deque<std::string> messages;
    int dropped = 0;

    using BattleDataProcessor::progress;

protected:
    std::optional<StateReader> TakeMessage() override {
        if (messages.empty()) return std::nullopt;
        std::string next = std::move(messages.front());
        messages.pop_front();
        return StateReader(std::move(next));
    }
    void OnMessageDropped() override { dropped++; }
};

/// Registers the game's cards.
class ProcessorTest : public testing::Test {
protected:
    ProcessorTest() {
        Resources::AddFolder(ProjectFile("assets"));
        Locator<CardRegistry>::Set(std::make_shared<CardRegistry>());
        Locator<AbilityCardInfoDictionary>::Set(std::make_shared<AbilityCardInfoDictionary>());
    }
    // Locators, resource folders and frames are global, so whatever a test leaves there would
    // reach the next test in the same program.
    ~ProcessorTest() override {
        Locator<CardRegistry>::Set(nullptr);
        Locator<AbilityCardInfoDictionary>::Set(nullptr);
        Resources::ClearFolders();
        Frame::Shutdown();
    }
};
