namespace Venmora;

/// <summary>Where the last state of the open design lies.</summary>
public enum SavePlace
{
    /// <summary>Nobody has saved it yet, or it could not be kept anywhere.</summary>
    Nowhere,

    /// <summary>On this device alone.</summary>
    Device,

    /// <summary>On the backend, and on this device where that was possible.</summary>
    Backend,
}

/// <summary>What a save is doing, or what it ended with.</summary>
public enum SaveStep
{
    Design,
    Customer,
    NewProject,
    NewRoom,
    NewDesign,
    CardPicture,
    Photo,
}

/// <param name="Busy">A save is under way.</param>
/// <param name="At">When the design was saved last.</param>
public readonly record struct SaveState(SavePlace Place, DateTime At = default, bool Busy = false, SaveStep Step = SaveStep.Design)
{
    /// <summary>There was no room for what was saved last, and the backend does not have it either, so far.</summary>
    public bool IsNowhere => Place == SavePlace.Nowhere && At != default;

    /// <summary>For the user who waits.</summary>
    public (string Turkish, string English) Doing =>
        Step switch
        {
            SaveStep.Customer => ("Kayıtlı müşteriler kontrol ediliyor.", "Checking existing users."),
            SaveStep.NewProject => ("Proje Oluşturuluyor", "Creating Project"),
            SaveStep.NewRoom => ("Oda Oluşturuluyor", "Creating Room"),
            SaveStep.NewDesign => ("Tasarım Oluşturuluyor", "Creating Design"),
            SaveStep.CardPicture => ("Önizleme resmi yükleniyor", "Saving preview image."),
            SaveStep.Photo => ("Arkaplan resmi yükleniyor", "Saving background image."),
            _ => ("Proje Kaydediliyor", "Project Saving"),
        };
}
