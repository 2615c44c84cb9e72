using KXFrameWork.ConfigTable.Trans;

namespace KXFrameWork.Interface.IOC;

/// <summary>Finders that a project has besides the default one, by the names that reg files use.</summary>
public interface IKnowTextFinders
{
    IEnumerable<KXTuple<string, ITextFinder>> GetTextFinders();
}
