// A teacher at the blackboard. The job names the lecterns to write at, and a piece for each:
//   ai.PatrolPoint = {lectern, lectern}, ai.SceneObjects = {heading, example}, ai.Patrol = true;
//   ai.ChangeMoveMode(MoveMode::Itagaki);
#pragma once

class CharacterAI;
struct NextMove;

void Itagaki(CharacterAI& ai);         // with each thought in that mode
void HaveWritten(const NextMove& job); // all of it, while the clock was skipped
