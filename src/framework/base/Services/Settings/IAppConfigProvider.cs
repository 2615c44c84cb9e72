namespace KXFrameWork.Interface.IOC;

/// <summary>Where a program's settings come from. Keys are asked for in lower case.</summary>
public interface IAppConfigProvider
{
    string? Get(string key);
    string[] Keys { get; }
}
