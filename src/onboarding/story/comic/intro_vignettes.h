#pragma once

#include <vector>

class ComicVignette;
class Object;

// How it all began. A saucer steals the hero's cat; its crew experiment on him and regret it; he breaks out,
// the saucer falls, and what glows in him turns the town into zombies. The hero goes to look for him.
std::vector<ComicVignette*> LayOutIntroComic(Object& sheet);
