namespace KXFrameWork.Interface.IOC;

/// <summary>Lets a bar follow the boot by how long each step took the last time.</summary>
public interface IBootProgressHistory
{
    /// <summary>A step is reached: how far that was last time, 0 to 1, or -1 when nobody knows.</summary>
    float this[string key] { get; }

    /// <summary>The last step is reached.</summary>
    void Finish(string lastKey);
}
