namespace K7.FakeServer;

/// <summary>Answers calls of the oldest kind inside the program. It takes plain names such as "Login", so only a developer's build may add it.</summary>
[KXService]
public static class FakeService
{
    [KXRPC]
    public static SMsgUseMedecine UseMedecine(CMsgUseMedecine input)
    {
        Mini.Info("收到调用UseMedecine");
        return GameCtrl.Instance.UseMedecine(input);
    }

    [KXRPC] public static SMsgRegister Register(CMsgRegister input) => GameCtrl.Instance.Register(input);
    [KXRPC] public static SMsgLogin Login(CMsgLogin input) => GameCtrl.Instance.Login(input);
}
