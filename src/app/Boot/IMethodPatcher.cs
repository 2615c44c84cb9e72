namespace K7;

/// <summary>Changes single methods of the running game. The platform has no such thing: a program that does binds it before the boot.</summary>
public interface IMethodPatcher : ISolo
{
    /// <param name="checkNew">Refuses a patch for code that isn't there any more.</param>
    void Load(Stream patch, bool checkNew);
}
