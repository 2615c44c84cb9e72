namespace KXFrameWork.Interface.IOC;

/// <summary>Sends <see cref="TolvarContext.DumpStrings"/> to the string service.</summary>
public interface IMethodStringUploader : ISolo
{
    Task UploadAsync(TolvarContext context, string reason);
}
