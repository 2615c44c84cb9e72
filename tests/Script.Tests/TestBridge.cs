namespace K7.GameMap.Tests;

/// <summary>Stands in for the game: an operation that takes its time, and a place for what scripts say.</summary>
public static class TestBridge
{
    public static List<string> Said { get; } = [];
    public static List<Action<string>> Waiting { get; } = [];
    public static Action? Done { get; set; }

    public static void Say(string text) => Said.Add(text);
    public static void Ask(string question, Action<string> answered) => Waiting.Add(answered);
    public static void AskAtOnce(string question, Action<string> answered) => answered(question + "是");
    public static void Finish() => Done?.Invoke();

    public static object Self() => new Action(() => { });
}
