namespace Rpc.Tests.Dispatch;

public sealed record Player(string Name);

[KXService("Tests")]
public sealed class RoomService : INeedTolvarName
{
    public string? TolvarName { get; set; }
    [KXInject] public Player? Player { get; set; }
    [KXInject] private int Seat { get; set; }

    [KXSMethod] public string Who(string greeting) => $"{greeting} {Player?.Name} #{Seat} @{TolvarName}";
    [KXSMethodLong] public async Task<int> Count(int from)
    {
        await Task.Yield();
        return from + 1;
    }

    [KXSMethod] public Task Wait() => Task.Delay(1);
    [KXSMethod] public void Fail() => throw new RpcException(1001, "满了");
    [KXSMethod] public static string Twice(string text) => text + text;
    [KXSMethod] public static string Twice(int number) => (number * 2).ToString();
    [KXSMethod] public static string Mix(int count, string name, DayOfWeek day, string? rest) => $"{count} {name} {day} {rest}";
    [KXSMethod] public static Task<string> Both(string text) => Task.FromResult("later " + text);
    [KXSAddressable("Both")] public static string Both2(string text) => "now " + text;
}
