namespace KXFrameWork.Demo.Scripts;

/// <summary>Several routines that take turns: their lines show in which frame each goes on.</summary>
public sealed class AsycUpdateTest : Engine.Component
{
    private const int Frames = 6, StartSteps = 5, UpdateSteps = 10;

    private int updateCount;

    protected override void OnStart()
    {
        DefaultLogger.Test.Info("Start()");
        Count("Start_A() #", StartSteps).Forget();
    }

    protected override void OnUpdate()
    {
        var n = updateCount++;
        if (n >= Frames)
            return;
        DefaultLogger.Test.Info("Update() #{0}", n);
        Count($"Update_A() {n}.", UpdateSteps).Forget();
    }

    private static async Task Count(string text, int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            await Frame.Next();
            DefaultLogger.Test.Info("{0}{1}", text, i);
        }
    }
}
