namespace KXFrameWork.Interface.IOC;

/// <summary>Message types of the program that can't carry marks.</summary>
public interface IProtoBufTypesUserDefined : ISolo
{
    /// <summary>Members are numbered from 1, in this order.</summary>
    IReadOnlyList<(Type Type, string[] Members)> UserDefines { get; }
}
