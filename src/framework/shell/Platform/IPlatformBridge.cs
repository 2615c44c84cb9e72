namespace KXFrameWork.Interface.IOC;

/// <summary>
/// The part of the program that runs in the device's own system, where there is one. Queries go by numbers, messages
/// carry four numbers and four texts.
/// </summary>
public interface IPlatformBridge : ISolo
{
    long GetLong(int type);
    long GetLong(int type, int[] numbers, string[] texts);
    int GetInt(int type);
    string? GetText(int type);
    void Send(int message, int[] numbers, string[] texts);
}
