/*
 * Checks two timed effects, children fading in and pictures changing, on a canvas of each test's
 * own. A test sets an effect up, lets game.Wait run a span of frames and reads what is seen.
 */
namespace QinglanValley.Tests;

public sealed class EffectTests : IDisposable
{
    private readonly GameWorld game = new();
    private readonly Canvas canvas = Canvas.Create("effects");

    public void Dispose() => game.Dispose();

    [Fact]
    public void Children_appear_one_after_another()
    {
        var list = new SceneObject("list", canvas.Transform);
        for (var i = 0; i < 3; i++)
            _ = new SceneObject($"{i}", list.Transform);
        list.Add<FadeInChildrenHelper>().m_Duration = 0.1f;
        game.Wait(0.15f);
        Assert.Equal(1, Alpha(0));
        // At 0.15 s the first fade of 0.1 s is over and the second is about half done; the wide
        // range allows for time moving in whole frames.
        Assert.InRange(Alpha(1), 0.3f, 0.9f);
        Assert.Equal(0, Alpha(2));
        game.Wait(0.2f);
        Assert.Equal(1, Alpha(2));

        float Alpha(int child) => list.Transform.Children[child].Owner.Get<CanvasGroup>()!.Alpha;
    }

    [Fact]
    public void Pictures_follow_each_other_and_the_last_one_waits()
    {
        var head = new SceneObject("head", canvas.Transform);
        var image = head.Add<Image>();
        Sprite[] pictures = [.. Enumerable.Range(0, 3).Select(_ => new Sprite(new Texture(1, 1, null)))];
        var animation = head.Add<ImageAnimation>();
        animation.SetConfig(new() { Heads = [.. pictures], Interval = 0.25f, Loop = true, LoopIntervalRange = new(1, 1) });
        animation.Play();
        // Each sample is read before its wait, at 0, 0.25 and so on to 1.5 s. The last picture
        // comes at 0.5 s and stays for the 1 s pause.
        Assert.Equal([0, 1, 2, 2, 2, 2, 0], Enumerable.Range(0, 7).Select(_ =>
        {
            var now = Array.IndexOf(pictures, image.Sprite);
            game.Wait(0.25f);
            return now;
        }));

        animation.SetConfig(new() { Heads = [.. pictures], Interval = 0.25f });
        animation.autoHide = true;
        animation.Play();
        game.Wait(1);
        Assert.Equal((pictures[2], false, false), (image.Sprite, animation.isPlaying, head.Active));
    }
}
