using KXFrameWork.Rpc;

namespace GameDataTests;

/// <summary>A room says what it likes, and reaches only what is meant for it.</summary>
public sealed class RoomCallTests
{
    private readonly Guest guest = new();

    public RoomCallTests() => Stranger.Heard.Clear();

    [Theory]
    [InlineData("Guest.Hear", true)]
    [InlineData("Guest.Count", true)]
    [InlineData("Guest.Secret", false)]
    [InlineData("Stranger.Hear", false)]
    [InlineData("Stranger.HearAll", false)]
    [InlineData("this.Friend.Hear", false)]
    public void Only_the_guests_own_calls_run_and_none_ends_the_others(string method, bool runs)
    {
        var calls = new RoomCalls(typeof(Guest));
        Say(method);
        Assert.Equal(runs ? ["hello"] : [], guest.Heard);
        Assert.Empty(Stranger.Heard);

        void Say(string name) => calls.Run(new()
        {
            Data = name == "Guest.Count"
                ? MethodPacker.Expect<int>.Serialize(name, "hello", default, null, null)
                : MethodPacker.Void.Serialize(name, "hello", default, null, null),
        }, guest, KXLogManager.GetLogger("room"));
    }

    [KXService(noGlobal: true)]
    public sealed class Guest
    {
        public List<string> Heard { get; } = [];
        public Stranger Friend { get; } = new();

        [KXRPCLong]
        public void Hear(string text) => Heard.Add(text);

        /// <summary>Nobody waits for what it returns.</summary>
        [KXRPCLong]
        public int Count(string text)
        {
            Heard.Add(text);
            return Heard.Count;
        }

        public void Secret(string text) => Heard.Add(text);
    }

    [KXService]
    public sealed class Stranger
    {
        public static List<string> Heard { get; } = [];

        [KXRPCLong]
        public void Hear(string text) => Heard.Add(text);

        [KXRPCLong]
        public static void HearAll(string text) => Heard.Add(text);
    }
}
