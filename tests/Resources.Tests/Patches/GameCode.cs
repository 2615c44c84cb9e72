namespace KXFrameWork.Code;

/// <summary>The game whose code the booter starts.</summary>
public static class Program
{
    public static int Starts { get; set; }

    public static void Main() => Starts++;
}
