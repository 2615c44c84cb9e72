namespace RV58.Server.Shared.RpgSystem;

/// <summary>The levels of a story that have parameters.</summary>
public enum RpgDomain
{
    Event = 0,
    Scene = 1,
    Chapter = 2,
    Story = 3,
    Root = 4,
}
