// Places to sit and to lie: school desks, a swivel chair, a heated table, a bed and a futon.
#pragma once

class Content;
class Object;

void AddLounge(Object& lounge, Content& content);
