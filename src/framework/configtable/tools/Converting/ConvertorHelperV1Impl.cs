/*
 * Offers ConvertorHelperV1 as an object behind an interface, which Xls2XMLG.Link binds for callers
 * that know only the interface; each method passes its arguments on unchanged, and exceptions
 * reach the caller.
 */
namespace KXFrameWork.XLS2XML;

/// <inheritdoc cref="IConvertorHelperV1"/>
public sealed class ConvertorHelperV1Impl : SingletonI<ConvertorHelperV1Impl, IConvertorHelperV1>, IConvertorHelperV1
{
    public void Do(IKXLogger? logger, string projectFolder, bool force, ConvertOptions? options) =>
        ConvertorHelperV1.Do(logger, projectFolder, force, options);

    public void Do(IKXLogger? logger, string projectFolder, string xmlPath, bool force, ConvertOptions? options) =>
        ConvertorHelperV1.Do(logger, projectFolder, xmlPath, force, options);

    public void Do(
        IKXLogger? logger, string regPath, string excelPath, string xmlPath, bool force, ConvertOptions? options) =>
        ConvertorHelperV1.Do(logger, regPath, excelPath, xmlPath, force, options);
}
