namespace KXFrameWork.SPojo;

/// <summary>Where a value comes from.</summary>
public enum UpdateMode
{
    /// <summary>The application.</summary>
    Write,
    /// <summary>Saved data, read from its root.</summary>
    Load,
    /// <summary>What changed on the other side.</summary>
    DiffUpdate,
    /// <summary>All that the other side has.</summary>
    FullUpdate,
}
