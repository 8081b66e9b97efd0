// Who stands by whom: friends who go along, comrades, and whoever fights the same foe. No blow
// between them is meant: fists pass them by, and what hits them all the same, such as a stray shot,
// is forgiven. That of somebody who goes along with the player does no harm, either.
#pragma once

class Object;

bool GoAlongTogether(const Object& one, const Object& other); // both with somebody else
bool IsOnSideOf(const Object& who, const Object& fighter);
bool IsFoeOf(const Object& who, const Object& fighter); // is after it, or after everybody
