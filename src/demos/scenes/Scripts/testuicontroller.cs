namespace UI;

#pragma warning disable CS8981 // It has had this name for too long.
public static class testuicontroller
{
    public static void TestDebug(this TestUI ui)
    {
        EngineConsole.Info(ui.testObj.Name);
        EngineConsole.Info("testdebug");
    }
}
