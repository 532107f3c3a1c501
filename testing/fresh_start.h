// Every test begins as a program that was just installed. It puts back only what is not forgotten here: the
// folder of the content, and what the program registered before `main`.
#pragma once

// All that the program holds in memory: clock, language, texts, tables, global state. There is no world.
void forgetProgram();
// What it stored: settings and files. Each test program has a home of its own.
void emptyHome();
