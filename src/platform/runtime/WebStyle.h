#pragma once

namespace runtime {

/// What elements look like when a page says nothing else.
inline constexpr char WEB_STYLE[] = R"css(
html, body, address, article, aside, blockquote, center, dd, details, dir, div, dl, dt, fieldset,
figcaption, figure, footer, form, h1, h2, h3, h4, h5, h6, header, hgroup, hr, main, menu, nav, ol,
p, pre, section, summary, ul { display: block }
head, link, meta, script, style, title, template, noframes, datalist, input, select, textarea,
button, iframe, audio, video, canvas, svg, object, embed, rp { display: none }

body { margin: 12px; color: #4A3328; font-size: 15px; line-height: 1.6 }
a { color: #C4532F; text-decoration: underline }

h1, h2, h3, h4, h5, h6 { font-weight: bold; line-height: 1.35 }
h1 { font-size: 1.6em; margin: .6em 0 }
h2 { font-size: 1.35em; margin: .8em 0 .5em }
h3 { font-size: 1.15em; margin: .9em 0 .4em }
h4, h5, h6 { font-size: 1em; margin: 1em 0 .4em }
p, ul, ol, dl, pre, blockquote, figure { margin: .8em 0 }
blockquote, figure { margin-left: 1.5em; margin-right: 1.5em }
ul, ol { padding-left: 1.8em }
ul ul, ul ol, ol ul, ol ol { margin: 0 }
ul { list-style-type: disc }
ul ul { list-style-type: circle }
ol { list-style-type: decimal }
li { display: list-item }
dd { margin-left: 1.8em }
br { display: inline-block }
hr { border-top: 1px solid #D9C7A8; margin: 1em 0; height: 0 }
center { text-align: center }

b, strong, th, dt { font-weight: bold }
i, em, cite, dfn, address { font-style: italic }
u, ins { text-decoration: underline }
s, strike, del { text-decoration: line-through }
small, sub, sup { font-size: .8em }
big { font-size: 1.2em }
sub { vertical-align: sub }
sup { vertical-align: super }
rt { font-size: .6em }
pre { white-space: pre }
nobr { white-space: nowrap }
mark { background-color: #FFE08A }

table { display: table; border-collapse: separate; border-spacing: 2px; box-sizing: border-box }
caption { display: table-caption; text-align: center }
thead { display: table-header-group; vertical-align: middle }
tbody { display: table-row-group; vertical-align: middle }
tfoot { display: table-footer-group; vertical-align: middle }
colgroup { display: table-column-group }
col { display: table-column }
tr { display: table-row; vertical-align: inherit }
td, th { display: table-cell; vertical-align: inherit; padding: 4px }
th { text-align: center }
)css";

}  // namespace runtime
