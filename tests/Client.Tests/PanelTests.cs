/*
 * Checks how a UI manager shows, hides and closes panels. Plain and Alone are the panels, and
 * Alone asks to be the only one seen; Maker makes them and keeps the despawned ones for the next
 * spawn. The tests read visibility from the alpha of a CanvasGroup, which is 0 while something is
 * hidden.
 */
using KXUI;

namespace Client.Tests;

public sealed class PanelTests : IDisposable
{
    private readonly GameWorld game = new();
    private readonly IUIManager panels = UIManagerFactory.CreateDefaultUIManager();
    private readonly Canvas canvas = Canvas.Create("panels");

    public PanelTests() => panels.Init(canvas.Transform, provider: new Maker());

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_panel_that_wants_to_be_alone_hides_the_others_until_it_goes()
    {
        var extra = new SceneObject("extra", canvas.Transform);
        panels.AddHideSceneObjectWhenMonolizedPanelIsActive(extra.Transform);
        var (a, b, alone) = (panels.CreatePanel<Plain>("a")!, panels.CreatePanel<Plain>("b")!, panels.CreatePanel<Alone>("c")!);
        Assert.Equal([0, 0, 1, 0], Seen());
        var over = panels.CreatePanel<Plain>("d")!;
        // Alone hides the others only while it is on top: a Plain above it brings them back, and
        // closing that one hides them again.
        Assert.Equal([1, 1, 1, 1], Seen());
        Assert.True(panels.DestroyPanel(over));
        Assert.Equal([0, 0, 1, 0], Seen());
        Assert.True(panels.DestroyPanel(a));
        Assert.True(panels.DestroyPanel(alone));
        Assert.Equal([1, 1], new[] { b.Owner, extra }.Select(it => it.Get<CanvasGroup>()!.Alpha));
        // Closing a panel that is already closed gives false, not an exception.
        Assert.False(panels.DestroyPanel(alone));

        // Whatever has no CanvasGroup counts as fully visible.
        float[] Seen() => [.. new[] { a.Owner, b.Owner, alone.Owner, extra }.Select(it => it.Get<CanvasGroup>()?.Alpha ?? 1)];
    }

    [Fact]
    public void A_panel_that_closed_while_it_was_hidden_is_seen_when_it_opens_again()
    {
        var panel = panels.CreatePanel<Plain>("a")!;
        var alone = panels.CreatePanel<Alone>("b")!;
        panels.DestroyPanel(panel);
        panels.DestroyPanel(alone);
        Assert.Same(panel, panels.CreatePanel<Plain>("a"));
        // Maker hands back the same object, so the 0 from its hiding has to be undone by the time
        // it opens again.
        Assert.Equal(1, panel.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void Widgets_go_with_their_panel()
    {
        var panel = panels.CreatePanel<Plain>("a", 7)!;
        var widget = panels.CreateWidget<Plain>("w", panel, panel.Transform)!;
        panels.Clear();
        Assert.Equal((7, true, true), (panel.Parameter, panel.IsGoneForGood, widget.IsGoneForGood));
        Assert.Empty(panels.GetAllPanels());
    }

    private class Plain : BasePanel
    {
        public object? Parameter { get; private set; }
        public bool IsGoneForGood { get; private set; }

        public override void OnSpawn(params object?[] parameters) => Parameter = parameters.FirstOrDefault();
        public override void OnDespawn() => IsGoneForGood = true;
    }

    private sealed class Alone : Plain
    {
        public override bool IsMonopolized => true;
    }

    private sealed class Maker : IUIProvider
    {
        private readonly Dictionary<string, Component> idle = [];

        /// <summary>
        /// Taking the panel out of idle keeps one in use from being spawned twice. A path must keep
        /// to one type, or the cast throws.
        /// </summary>
        public T? Spawn<T>(string path) where T : Component =>
            (T)(idle.Remove(path, out var used) ? used : SceneObject.Detached(path, rectangle: true).Add(typeof(T)));

        /// <summary>
        /// Spawn named the owner after its path, so the name leads back to it. A second idle panel
        /// of the same name replaces the first.
        /// </summary>
        public void Despawn(Component panel) => idle[panel.Owner.Name] = panel;
    }
}
