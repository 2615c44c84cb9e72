namespace KXFrameWork.Interface.IOC;

public interface IModHelper
{
    /// <summary>Where the files of a mod are.</summary>
    /// <param name="streamed">They belong to the packaged files of the program.</param>
    string ABSDeployRoot(string modName, out bool streamed);
}
