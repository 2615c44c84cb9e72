namespace Corvane.ResourceManager;

/// <summary>Whoever binds this service may allow developers to change the mods of a running game. Without it nobody can.</summary>
public interface IModUploadCheck
{
    bool CanModifyMod();
}
