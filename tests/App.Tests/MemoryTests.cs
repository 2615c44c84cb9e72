using System.Runtime.CompilerServices;
using Engine;

namespace App.Tests;

[Collection(WholeGame.Tests)]
public sealed class MemoryTests(WholeGame game)
{
    [Fact]
    public void Pictures_that_no_screen_shows_any_more_leave_the_memory()
    {
        game.Clear();
        var pictures = Look();
        for (var scenes = 0; scenes < 5; scenes++)
            Assert.NotNull(game.World.Complete(game.World.Scenes.Load("Title").AsTask()));
        var left = pictures.Count(static picture => picture.IsAlive);
        Assert.True(left < pictures.Count / 4, $"{left} of {pictures.Count} pictures are still there");
    }

    [Fact]
    public void Windows_that_come_and_go_leave_nothing_behind()
    {
        game.NewPlayer();
        ComeAndGo(5);
        var before = GC.GetTotalMemory(forceFullCollection: true);
        ComeAndGo(30);
        // A few new signs may take a page of the letters' picture.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 12 << 20);
        game.Errors.Clear();

        void ComeAndGo(int times)
        {
            for (; times > 0; times--)
            {
                Visit<MainPanel>();
                Visit<SelectPanel>();
                Visit<RolePanel>();
                Visit<EquipmentPanel>();
                Visit<ShopPanel>();
            }
        }

        void Visit<T>() where T : UIWindow
        {
            game.Open<T>();
            UIManager.Instance.CloseAllWindows();
        }
    }

    // What a method has touched may count as used until it ends.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private List<WeakReference> Look() => [..
        from key in game.World.Assets.Keys
        where key.EndsWith(".png", StringComparison.Ordinal)
        select new WeakReference(game.World.Assets.Get<Texture>(key))];
}
