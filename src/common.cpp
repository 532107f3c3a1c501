// Gives the common header a target to be compiled for.
