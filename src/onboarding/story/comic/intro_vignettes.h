#pragma once

#include <vector>

class ComicVignette;
class Object;

// How it all began: a flying saucer steals the hero's cat. Its crew experiment on the cat, and regret it: the
// cat breaks out, the saucer crashes, and the cat's glow turns the town into zombies. The hero sets out to
// look for his cat.
std::vector<ComicVignette*> LayOutIntroComic(Object& sheet);
