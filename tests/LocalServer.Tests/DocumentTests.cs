/*
 * Shapes bold text in mixed Arabic and Latin script through TextRow, then checks the glyph runs it
 * yields.
 */
using LocalServer.Documents;

namespace LocalServer.Tests;

public sealed class DocumentTests
{
    [Theory]
    [InlineData("شركة النور (دبي) & شركاه")]
    [InlineData("Ayşe & أحمد 2026")]
    public void Names_in_several_scripts_have_all_their_letters_and_numbers_are_read_from_the_left(string name)
    {
        var runs = new TextRow(name, 11, strong: true).Runs.ToArray();
        // Glyph 0 is what a font gives for a character it lacks.
        Assert.DoesNotContain((ushort)0, runs.SelectMany(run => run.Glyphs));
        Assert.All(runs.Where(run => run.Text.Any(char.IsDigit)), run => Assert.Equal(run.Clusters.Order(), run.Clusters));
    }
}
