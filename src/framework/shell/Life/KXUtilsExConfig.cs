namespace KXFrameWork.Common;

public static class KXUtilsExConfig
{
    /// <summary>Tells at the end which threads still run.</summary>
    public static bool LogThreadCountWhenAppExit { get; set; }
}
