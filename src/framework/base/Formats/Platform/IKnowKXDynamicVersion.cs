namespace KXFrameWork.Interface.IOC;

/// <summary>A version text that replaces the one of the build, as after a hot update.</summary>
public interface IKnowKXDynamicVersion
{
    string KXDynamicVersion { get; }

    /// <summary>With a line for each part.</summary>
    string KXDynamicVersionML { get; }
}
