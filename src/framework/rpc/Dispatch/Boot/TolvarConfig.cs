namespace KXFrameWork.Common;

public static class TolvarConfig
{
    /// <summary>For programs without a string service.</summary>
    public static bool DisableKXMethodStringRegister { get; set; }

    /// <summary>Calls that no method takes go to the one named "Any" with the same types.</summary>
    public static bool EnableAnyMethod { get; set; }
}
