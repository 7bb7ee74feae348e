/*
 * Lays out text with Pango, measures it and draws it with Cairo. Measuring and drawing both go
 * through Fit, which makes the letters smaller until the text keeps to its number of lines, so
 * that sizes and pixels agree. TextBounds and DrawLetters likewise share LeftOfLine for text that
 * does not wrap. Nothing is kept between calls: each one builds its layout anew.
 */
#include "stage/Text.h"

#include <pango/pangocairo.h>

#include <memory>

#include "stage/CairoDrawing.h"

namespace stage {
namespace {

// Pango takes another font when this one is missing, and lines then break differently; HasFont
// tells.
constexpr const char* kFont = "Andika";
constexpr double kSmallestSize = 14;

// Pango's contexts and layouts are GObjects, which are released by giving up a reference.
struct Unref {
    void operator()(void* object) const { g_object_unref(object); }
};
using Layout = std::unique_ptr<PangoLayout, Unref>;

// Letters keep their exact shape and place, so that lines break alike at every size of the window.
std::unique_ptr<PangoContext, Unref> MakeContext() {
    std::unique_ptr<PangoContext, Unref> context(
        pango_font_map_create_context(pango_cairo_font_map_get_default()));
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    // The context copies the options, so they can be destroyed right after.
    pango_cairo_context_set_font_options(context.get(), options);
    cairo_font_options_destroy(options);
    pango_context_set_round_glyph_positions(context.get(), FALSE);
    return context;
}

Layout MakeLayout(const TextBox& text) {
    // The layout holds a reference of its own to the context, which may therefore be a temporary.
    Layout layout(pango_layout_new(MakeContext().get()));
    PangoFontDescription* font = pango_font_description_new();
    pango_font_description_set_family_static(font, kFont);
    pango_font_description_set_weight(font, text.Bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL);
    // An absolute size does not depend on the screen's resolution. Pango counts in units of
    // 1/1024, so 20 becomes 20480.
    pango_font_description_set_absolute_size(font, text.Size * PANGO_SCALE);
    pango_layout_set_font_description(layout.get(), font);
    pango_font_description_free(font);

    if (text.LineHeight > 0) {
        PangoAttrList* attributes = pango_attr_list_new();
        // The list takes over the attribute, so only the list is released below.
        pango_attr_list_insert(
            attributes, pango_attr_line_height_new_absolute(int(text.LineHeight * PANGO_SCALE)));
        pango_layout_set_attributes(layout.get(), attributes);
        pango_attr_list_unref(attributes);
    }
    if (text.Wraps) {
        pango_layout_set_width(layout.get(), int(text.Width * PANGO_SCALE));
        // Breaks between words, and inside a word only when it is too long for a line.
        pango_layout_set_wrap(layout.get(), PANGO_WRAP_WORD_CHAR);
    }
    if (text.Align == TextAlign::Centre)
        pango_layout_set_alignment(layout.get(), PANGO_ALIGN_CENTER);
    if (text.Align == TextAlign::Right) pango_layout_set_alignment(layout.get(), PANGO_ALIGN_RIGHT);
    pango_layout_set_text(layout.get(), text.Text.c_str(), int(text.Text.size()));
    return layout;
}

double BaselineOf(PangoLayout* layout) {
    return double(pango_layout_get_baseline(layout)) / PANGO_SCALE;
}

// The text at the size in which it fits into its lines.
struct Letters {
    stage::Layout Layout;
    // Smaller letters stand on the same line as the large ones would.
    double Drop = 0;
};

// Takes a copy of the text, since it changes the size and line height while it tries.
Letters Fit(TextBox text) {
    Letters letters = {MakeLayout(text)};
    double baseline = BaselineOf(letters.Layout.get());
    // Lines of 0 sets no limit. At kSmallestSize the text stays as it is, even with too many
    // lines.
    while (text.Lines > 0 && text.Size > kSmallestSize &&
           pango_layout_get_line_count(letters.Layout.get()) > text.Lines) {
        // Keeps the ratio of line height to size, and so must come before the size changes: 20
        // with 30 becomes 19 with 28.5.
        text.LineHeight *= (text.Size - 1) / text.Size;
        text.Size -= 1;
        letters.Layout = MakeLayout(text);
    }
    // If the first baseline was at 24 and is now at 20, the letters are moved down by 4.
    letters.Drop = baseline - BaselineOf(letters.Layout.get());
    return letters;
}

// Where the first letter of an unbroken line stands.
double LeftOfLine(const TextBox& text, double width) {
    // A line wider than its box sticks out to the left: 140 in a box of 100 starts at -20 when
    // centred and at -40 when aligned right.
    if (text.Align == TextAlign::Left) return 0;
    return text.Align == TextAlign::Centre ? (text.Width - width) / 2 : text.Width - width;
}

TextSize SizeOf(const Letters& letters) {
    PangoLayout* layout = letters.Layout.get();
    PangoRectangle box;
    // The logical box, not the ink, so that spaces and line height count.
    pango_layout_get_extents(layout, nullptr, &box);
    return {double(box.width) / PANGO_SCALE, letters.Drop + double(box.height) / PANGO_SCALE,
            pango_layout_get_line_count(layout), letters.Drop + BaselineOf(layout)};
}

void SetColor(cairo_t* to, const Color& color) {
    cairo_set_source_rgba(to, color.Red, color.Green, color.Blue, color.Alpha);
}

}  // namespace

bool HasFont() { return pango_font_map_get_family(pango_cairo_font_map_get_default(), kFont); }

TextSize MeasureText(const TextBox& text) {
    if (text.Text.empty()) return {};
    return SizeOf(Fit(text));
}

// `letters` must be the measure of this same text. Text that wraps or fits gets the whole width of
// its box; a longer line gets its own width, from where it really starts.
Rect TextBounds(const TextBox& text, const TextSize& letters) {
    if (text.Wraps || letters.Width <= text.Width) return {0, 0, text.Width, letters.Height};
    return {LeftOfLine(text, letters.Width), 0, letters.Width, letters.Height};
}

void DrawLetters(cairo_t* to, const TextBox& text) {
    if (text.Text.empty()) return;
    Letters letters = Fit(text);
    PangoLayout* layout = letters.Layout.get();
    cairo_save(to);
    cairo_translate(to, text.Wraps ? 0 : LeftOfLine(text, SizeOf(letters).Width), letters.Drop);
    cairo_move_to(to, 0, 0);
    if (text.Halo > 0) {
        pango_cairo_layout_path(to, layout);
        SetColor(to, text.HaloColor);
        // The stroke lies half inside the outline, where the letters cover it, so twice the width
        // leaves Halo visible around them.
        cairo_set_line_width(to, 2 * text.Halo);
        cairo_set_line_join(to, CAIRO_LINE_JOIN_ROUND);
        cairo_stroke(to);
        // The stroke has used up the path and the current point with it, and the layout is shown
        // from that point.
        cairo_move_to(to, 0, 0);
    }
    SetColor(to, text.Color);
    pango_cairo_show_layout(to, layout);
    cairo_restore(to);
}

}  // namespace stage
