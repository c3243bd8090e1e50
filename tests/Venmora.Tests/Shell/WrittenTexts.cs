/*
 * Finds the English texts by compiling the program's source in memory and asking Roslyn where each
 * expression ends up. The public In parses the files, builds one compilation and runs the private
 * In over each syntax tree in parallel. That one picks the expressions given to something English,
 * with the two IsEnglish methods deciding by name or by place in a tuple. ValuesOf and PartsOf
 * call each other to spell out each wording an expression can take, so one expression may give
 * several texts.
 */
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Operations;

namespace Venmora.Tests.Shell;

/// <summary>
/// The English texts that the program's code holds: what is given to a parameter, a property or a tuple's element called "English", or ends
/// a tuple after its Turkish. "#" stands for what is only known at run time.
/// </summary>
static class WrittenTexts
{
    /// <summary>Mails, and why the program cannot start, are in Turkish and English only.</summary>
    static readonly string[] neverArabic = ["InMail", "StartFailed"];

    /// <param name="folder">The program's source.</param>
    public static IEnumerable<(string Text, string File)> In(string folder)
    {
        var options = new CSharpParseOptions(LanguageVersion.Preview);
        // The folders are matched on the path relative to the source folder, so an "obj" higher up
        // in the path does not shut out the whole program.
        var files = Directory
            .EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories)
            .Where(file =>
                !Path.GetRelativePath(folder, file).StartsWith("obj")
                && !Path.GetRelativePath(folder, file).StartsWith("bin")
                && !Path.GetFileName(file).StartsWith("ComponentSheet")
            );
        // The source files rely on these namespaces without naming them. If one is missing here,
        // calls that use its types no longer bind, their parameters stay unknown and their texts
        // drop out without an error.
        const string usings =
            "global using System; global using System.Collections.Generic; global using System.IO; global using System.Linq; global using System.Net.Http; global using System.Threading; global using System.Threading.Tasks;";
        SyntaxTree[] trees =
        [
            CSharpSyntaxTree.ParseText(usings, options),
            .. files.Select(file => CSharpSyntaxTree.ParseText(File.ReadAllText(file), options, file)),
        ];
        // These are the assemblies the running test process was started with. The program's own is
        // left out because its types are compiled here from source and would otherwise exist
        // twice.
        var libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!)
            .Split(Path.PathSeparator)
            .Where(file => Path.GetFileName(file) != "Venmora.dll");
        // Nothing is emitted and no diagnostics are read; the compilation serves only to answer
        // questions about symbols and types.
        var program = CSharpCompilation.Create(
            "Venmora",
            trees,
            libraries.Select(file => MetadataReference.CreateFromFile(file)),
            new CSharpCompilationOptions(OutputKind.ConsoleApplication, allowUnsafe: true)
        );
        // A compilation cannot change, so its trees can be read side by side. The order of the
        // texts is not fixed, and ToArray finishes the work before the method returns.
        return trees
            .AsParallel()
            .SelectMany(tree => In(tree, program.GetSemanticModel(tree)).Select(text => (text.Trim(), Path.GetFileName(tree.FilePath))))
            .ToArray();
    }

    static IEnumerable<string> In(SyntaxTree tree, SemanticModel model)
    {
        foreach (var node in tree.GetRoot().DescendantNodes())
        {
            // Elements of a tuple are ArgumentSyntax too, so their case must come before that of
            // call arguments. A constructor's symbol is called ".ctor", which is why the
            // containing type's name is compared as well. Assignments count only with a bare name
            // on the left, as in an object initializer.
            var text = node switch
            {
                ArgumentSyntax { Parent: TupleExpressionSyntax tuple } part => IsEnglish(tuple, tuple.Arguments.IndexOf(part), model)
                    ? part.Expression
                    : null,
                ArgumentSyntax given => model.GetOperation(given) is IArgumentOperation { Parameter: { } parameter }
                && IsEnglish(parameter.Name)
                && !neverArabic.Contains(parameter.ContainingSymbol.Name)
                && !neverArabic.Contains(parameter.ContainingType.Name)
                    ? given.Expression
                    : null,
                AssignmentExpressionSyntax { Left: IdentifierNameSyntax name } set => IsEnglish(name.Identifier.Text) ? set.Right : null,
                _ => null,
            };
            if (text is null)
                continue;
            foreach (var value in ValuesOf(text))
                yield return value;
        }
    }

    static bool IsEnglish(string name) => name.EndsWith("English", StringComparison.OrdinalIgnoreCase) || name == "Name_EN";

    static bool IsEnglish(TupleExpressionSyntax tuple, int place, SemanticModel model)
    {
        // The converted type is the one the tuple is used as, so names declared by the receiver
        // count even if the literal has none: ("Ev", "House") given to (string Turkish, string
        // English) yields "House".
        var type = model.GetTypeInfo(tuple).ConvertedType as INamedTypeSymbol;
        if (type is { OriginalDefinition.SpecialType: SpecialType.System_Nullable_T })
            type = type.TypeArguments[0] as INamedTypeSymbol;
        if (type is not { IsTupleType: true } || place >= type.TupleElements.Length || type.TupleElements[place] is not { } element)
            return false;
        // An explicit name decides alone, whether it says English or not; the place counts only
        // for elements without one.
        if (element.IsExplicitlyNamedTupleElement)
            return IsEnglish(element.Name);
        // In ("Ev", "House") only place 1 passes: it is last and the text before it is known and
        // not empty. After a variable or "" the last element is not taken for English.
        return place > 0
            && place == tuple.Arguments.Count - 1
            && ValuesOf(tuple.Arguments[place - 1].Expression).Any(before => before.Length > 0);
    }

    /// <summary>All that an expression can say, as far as it is written there.</summary>
    static IEnumerable<string> ValuesOf(ExpressionSyntax text) =>
        text switch
        {
            LiteralExpressionSyntax { Token.Value: string words } => [words],
            ParenthesizedExpressionSyntax inner => ValuesOf(inner.Expression),
            ConditionalExpressionSyntax choice => ValuesOf(choice.WhenTrue).Concat(ValuesOf(choice.WhenFalse)),
            SwitchExpressionSyntax choice => choice.Arms.SelectMany(arm => ValuesOf(arm.Expression)),
            BinaryExpressionSyntax { RawKind: (int)SyntaxKind.AddExpression } sum => from left in PartsOf(sum.Left)
            from right in PartsOf(sum.Right)
            select left + right,
            InterpolatedStringExpressionSyntax line => line.Contents.Aggregate<InterpolatedStringContentSyntax, IEnumerable<string>>(
                [""],
                (before, part) =>
                    from start in before
                    from end in part is InterpolationSyntax hole
                        ? PartsOf(hole.Expression)
                        : [((InterpolatedStringTextSyntax)part).TextToken.ValueText]
                    select start + end
            ),
            _ => [],
        };

    /// <summary>
    /// Inside a sum or an interpolated string an unknown part becomes "#", so "Room " + number
    /// gives "Room #". ValuesOf itself gives nothing for a lone variable, which keeps texts made
    /// only of "#" from such variables out.
    /// </summary>
    static IEnumerable<string> PartsOf(ExpressionSyntax text) => ValuesOf(text) is var known && known.Any() ? known : ["#"];
}
