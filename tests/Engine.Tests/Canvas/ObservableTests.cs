namespace Engine.Tests;

public sealed class ObservableTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Listeners_hear_the_value_and_its_real_changes_as_long_as_their_owner_lives()
    {
        var log = new List<string>();
        var observable = new Observable<string>("a");
        var window = new SceneObject("window");
        using var first = observable.Subscribe(value => log.Add($"1 {value}"));
        observable.Subscribe(value =>
        {
            log.Add($"2 {value}");
            if (value == "c")
                first.Dispose();
        }, window);
        observable.Value = "a";
        observable.Value = "b";
        observable.Value = "c";
        observable.Value = "d";
        window.Destroy();
        observable.Value = "e";
        Assert.Equal(["1 a", "2 a", "1 b", "2 b", "1 c", "2 c", "2 d"], log);
    }
}
