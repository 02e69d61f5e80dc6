#pragma once

class Component;

/// What has changed jumps up a little, so that the player's eye finds it: a number, the text of a choice.
void Hop(const Component* changed);
