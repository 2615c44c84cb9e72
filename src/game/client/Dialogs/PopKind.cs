namespace QinglanValley;

/// <summary>What a short message tells: it has a colour for each.</summary>
public enum PopKind { Note, Success, Refusal }
