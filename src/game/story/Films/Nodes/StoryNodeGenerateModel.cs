/*
 * Instantiates m_Model at the position and rotation of the marker that m_Obj names.
 */
namespace ZiruZudidu;

/// <summary>Puts a new thing on a marker of the stage.</summary>
public sealed class StoryNodeGenerateModel : StorySimpleNode
{
    public StudioSceneBindingOption m_Obj = new();
    public SceneObject? m_Model;

    public override bool ValidCheck() => m_Obj is not null;

    protected internal override Task DoExecute(CancellationTokenSource cancelToken)
    {
        // A stage without that marker stops the step here; Execute logs it and the film goes on at
        // m_Next.
        var marker = m_Obj.GetGameObject().OrThrow("where to put it").Transform;
        m_Model.OrThrow("what to put there").Instantiate(marker.Position, marker.Rotation);
        return Task.CompletedTask;
    }
}
