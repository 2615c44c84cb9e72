namespace KXFrameWork.Code;

/// <summary>The name by which code that came with an update knows these checks.</summary>
public static class KXCodeAotUtils
{
    public static void TestStrSplitPooled() => StrSplitPooledFixture.Do();
}
