namespace KXFrameWork.Interface.IOC;

/// <summary>Whose lines the cloud log gets; asked for each line.</summary>
public interface IALiCloudLogSourceAgent
{
    string? OS { get; }
    string? UserName { get; }
    string? ApplicationName { get; }
}
