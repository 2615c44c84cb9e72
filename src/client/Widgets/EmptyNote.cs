namespace QinglanValley;

/// <summary>A text that is read while a list has nothing in it.</summary>
public sealed class EmptyNote : Component
{
    public Transform List { get; set; } = null!;
    public Label Text { get; set; } = null!;

    protected override void OnWake() => Text.Enabled = false;

    /// <summary>After the window has filled its list.</summary>
    protected override void OnUpdate() => Text.Enabled = List.Children.Count == 0;
}
