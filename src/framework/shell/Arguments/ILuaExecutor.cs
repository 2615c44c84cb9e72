namespace KXFrameWork.Interface.IOC;

/// <summary>Runs scripts that developers send.</summary>
public interface ILuaExecutor
{
    bool LuaEnvSupported { get; }
    bool LuaEnvReady { get; set; }

    /// <param name="memo">Names the script in the log.</param>
    /// <param name="code">The script.</param>
    void LuaRun(string memo, string code);
}
