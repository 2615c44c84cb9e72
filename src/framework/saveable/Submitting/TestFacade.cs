namespace KXFrameWork.SPojo;

public static class TestFacade
{
    /// <summary>Nobody hears of what the shared domain submits.</summary>
    public static void Dummy() => SPojoDomain.Shared.SubmitLogger.Disabled = true;
}
