using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>What changed since the last submit, as records that the other side takes in with a difference update.</summary>
public abstract partial class Saveable
{
    /// <summary>The last submit that came by.</summary>
    internal int SubmitSeq { get; set; } = -1;

    /// <summary>The other side has heard of the object.</summary>
    internal bool IsTold => IsNoPersistent || IdIf is not null && !Attributes.IsChanged(IdAttr);

    /// <summary>The last submit that began here and went on to all others.</summary>
    internal int LastSubmitFromHere { get; set; } = -1;

    public Hashtable GenerateSubmit()
    {
        var submitted = new Hashtable();
        GenerateSubmit(submitted);
        return submitted;
    }

    public string GenerateSubmitStr() => QuillJSONV2Facade.ToJsonByV2(GenerateSubmit());

    /// <summary>Counts everything as submitted, as after all of it was saved for the other side.</summary>
    public void ClearSubmit() => Submit(null, depth: true);

    /// <param name="submitRoot">Gets a record for each object that changed.</param>
    /// <param name="depth">Goes on to all objects that this one leads to.</param>
    public void GenerateSubmit(IDictionary submitRoot, bool depth = true) => Submit(submitRoot, depth);

    private void Submit(IDictionary? submitRoot, bool depth)
    {
        if (Domain.DisableSubmit)
            throw new Exception("当前SPojoDomain项目禁用Submit");
        using (Domain.SubmitBusy.Strict(static () => throw new AppCodeBugException("上层程序BUG：SPojo不支持多线程重入")))
        {
            Func<IDictionary> newRecord = submitRoot is IDictionary<string, Dictionary<string, string?>>
                ? static () => new Dictionary<string, string?>()
                : static () => new Hashtable();
            var pass = new SubmitPass(Domain, submitRoot, newRecord);
            pass.Run(this, depth);
            if (submitLogger.IsDebugEnabled)
                submitLogger.Debug(Domain.SubmitStatics.GetSubmitStatics());
            DebugFacade.Submitted(Domain.SubmitStatics, submitRoot, Domain.SubmitLogger.ResetLog());
        }
    }
}
