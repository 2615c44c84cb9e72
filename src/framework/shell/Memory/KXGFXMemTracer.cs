namespace KXFrameWork.Common;

/// <summary>Textures on the graphics card.</summary>
public sealed class KXGFXMemTracer(float seconds) : AbstractMemTracer(seconds)
{
    protected override float GetValue(bool cached) => GraphicsMemory.Used;
}
