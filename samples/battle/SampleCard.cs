namespace BattleSample;

internal enum SampleCardKind { Skill, Enter, Move }

/// <param name="Number">What it costs, or how often it can still be used.</param>
/// <param name="Wait">Seconds until it can be played.</param>
internal sealed record SampleCard(string Key, string Name, string Tag, int Number, SampleCardKind Kind = SampleCardKind.Skill, int Wait = 0);
