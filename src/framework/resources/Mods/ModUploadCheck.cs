namespace Corvane.ResourceManager;

public class ModUploadCheck(bool can) : IModUploadCheck
{
    public virtual bool CanModifyMod() => can;
}
