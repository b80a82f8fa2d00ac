namespace Engine.Synthesis;

/// <summary>One sound to make: when, how long, how high (a note number, 60 is c4), how loud (dB) and on which instrument.</summary>
sealed record Note(double Time, double Length, double Pitch, double SlideTo, double Level, Instrument Instrument, string Words = "a");
