#pragma once

class Component;

/// Makes something that has changed, such as a number, bounce a little to draw the player's attention.
void Hop(const Component* changed);
