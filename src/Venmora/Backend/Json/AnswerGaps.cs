using System.Collections;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Venmora.Backend;

/// <summary>
/// What an answer holds that cannot be read: a value costs itself, or else the record around it. The parts of a room or an offer cost the
/// whole of it, because half of one would be saved.
/// </summary>
sealed class AnswerGaps
{
    int count;
    bool hasLostRooms;
    JsonSerializationException? first;

    public void Forgive(object? sender, Newtonsoft.Json.Serialization.ErrorEventArgs happened)
    {
        // When the text itself is broken, nobody knows where the next record begins.
        if (happened.ErrorContext is not { Error: JsonSerializationException error } place || !CanMiss(happened.CurrentObject, place))
            return;
        place.Handled = true;
        hasLostRooms |= happened.CurrentObject is List<CustomerRoomDTO>;
        first ??= error;
        count++;
    }

    /// <exception cref="JsonSerializationException">Nothing is left of a list, or of a project's rooms.</exception>
    public void Check(object? answer)
    {
        if (first is null)
            return;
        if (answer is ICollection { Count: 0 } || hasLostRooms && answer is Project { CustomerRooms.Count: 0 })
            throw first;
        Log.Warning($"{count} values or records of an answer cannot be read, the first at \"{first.Path}\".");
    }

    static bool CanMiss(object? holder, ErrorContext place) =>
        holder switch
        {
            null => false,
            IList => holder.GetType() is { IsGenericType: true } list && !IsPart(list.GetGenericArguments()[0]),
            _ => place.OriginalObject == holder
                && !IsPart(holder.GetType())
                && !IsNeeded(holder, place.Member as string ?? "")
                && (place.Error is UnfitValueException || TolerantContracts.IsOfMaker(holder.GetType())),
        };

    /// <summary>
    /// Without its number nobody finds a record again, and nobody offers a product for nothing because its price cannot be read.
    /// </summary>
    static bool IsNeeded(object holder, string member) =>
        member.Equals("Id", StringComparison.OrdinalIgnoreCase)
        || holder is Sales.Product or ProposalDetails && member.EndsWith("Price", StringComparison.OrdinalIgnoreCase)
        || holder is Sales.GetProductPropertySelectionList
            && member.Equals(nameof(Sales.GetProductPropertySelectionList.PriceCalcualtionValue), StringComparison.OrdinalIgnoreCase);

    static bool IsPart(Type type) =>
        typeof(IPositioned).IsAssignableFrom(type)
        || typeof(ProposalItem).IsAssignableFrom(type)
        || type == typeof(CustomerRoomProductSelection)
        || type == typeof(CustomerRoomProductTexture)
        || type == typeof(AddDesignImageViewModel);
}
