namespace KXFrameWork.Interface.IOC;

/// <summary>Where the program's own key for packed files comes from: a setting, never the code.</summary>
public interface IHasTDESLocalKey
{
    string? Key { get; }
}
