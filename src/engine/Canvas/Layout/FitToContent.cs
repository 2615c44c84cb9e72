namespace Engine;

/// <summary>Makes its object as large as its text or its group asks for: lists in scroll views, growing boxes.</summary>
public sealed class FitToContent : CanvasComponent
{
    public bool Width { get; set => Arrange(ref field, value); }
    public bool Height { get; set => Arrange(ref field, value); } = true;

    internal bool Covers(Axis axis) => axis == Axis.X ? Width : Height;
}
